/*
 * Keeps a record for each picture cut from one texture and draws them all through a single mesh.
 * `add_image` collects the records until `draw` builds the mesh; only then do the methods that
 * move, change or reorder pieces take effect. Transitions and setters write into the records
 * alone, and `enterFrame` carries what moved or changed into the vertices. The place of a name in
 * `order_` decides which four vertices its piece owns.
 */
#include "game/display/lib_mesh.hpp"

#include <algorithm>
#include <utility>

#include "engine/stage.hpp"
#include "game/frame/utils/debug_log.hpp"

mesh_object::mesh_object(std::string_view texture, float width, float height)
    : texture_(texture), texture_width_(width), texture_height_(height) {}

void mesh_object::add_image(int name, float x, float y, float tex_x, float tex_y, float width, float height) {
    // `draw` has sized the vertices and indices by then, so a later piece would have none.
    if (mesh_) return;
    if (pieces_.contains(name)) {
        utils::print_debug("LIB_MESH", "WARNING: image", name, "already exists");
        // A name may stand in `order_` only once; the new record replaces the old one and goes to
        // the front.
        std::erase(order_, name);
    }
    order_.push_back(name);
    // Texture coordinates are fractions: 64 points from tex_x 128 in a texture 256 wide run from
    // 0.5 to 0.75.
    pieces_[name] = {
        .x = x, .y = y, .width = width, .height = height,
        .texture = {tex_x / texture_width_, tex_y / texture_height_,
                    (tex_x + width) / texture_width_, (tex_y + height) / texture_height_},
    };
}

void mesh_object::draw() {
    if (mesh_) return;
    mesh_ = add_item<engine::mesh>("mesh", *this, texture_);
    mesh_->vertices.resize(4 * order_.size());
    // Two triangles for each piece: the second one, p = 4, gets 4, 5, 6 and 4, 6, 7.
    for (std::uint16_t p = 0; p < mesh_->vertices.size(); p += 4)
        for (int corner : {0, 1, 2, 0, 2, 3}) mesh_->indices.push_back(std::uint16_t(p + corner));
    fix_points();
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { enterFrame(); });
}

const mesh_piece* mesh_object::piece(int name) const {
    auto found = pieces_.find(name);
    return found == pieces_.end() ? nullptr : &found->second;
}

// Null before `draw` and for an unknown name, which is why the callers then do nothing.
mesh_piece* mesh_object::drawn_piece(int name) { return mesh_ ? const_cast<mesh_piece*>(piece(name)) : nullptr; }

void mesh_object::transition_to(std::string_view transition_name, int name, engine::transition_params params) {
    auto* piece = drawn_piece(name);
    if (!piece) return;
    const std::pair<std::optional<float>&, float&> ends[] = {
        {params.x, piece->x}, {params.y, piece->y}, {params.rotation, piece->rotation},
        {params.x_scale, piece->x_scale}, {params.y_scale, piece->y_scale},
    };
    // Each end is taken out of `params`, which go on with the mesh object as target, and aimed at
    // the piece's field instead. The pointers hold because map entries stay where they are.
    for (auto& [end, field] : ends)
        if (end) params.numbers.push_back({&field, *std::exchange(end, std::nullopt)});

    // The last step of a transition is still to be seen: the piece counts as changed once more.
    auto end = [piece](std::function<void()> then) {
        return [piece, then = std::move(then)] {
            --piece->running, piece->changed = true;
            if (then) then();
        };
    };
    params.on_complete = end(std::move(params.on_complete));
    params.on_cancel = end(std::move(params.on_cancel));
    // Counted up before the transition is made and down by either callback; several may move one
    // piece at once.
    ++piece->running;
    create_transition(transition_name, *this, std::move(params));
}

void mesh_object::set_param(int name, float mesh_piece::*field, float value) {
    if (auto* piece = drawn_piece(name)) piece->*field = value, piece->changed = true;
}

void mesh_object::set_piece_scale(int name, float scale) {
    set_param(name, &mesh_piece::x_scale, scale);
    set_param(name, &mesh_piece::y_scale, scale);
}

void mesh_object::toFront(int name, bool deferred) {
    auto place = std::ranges::find(order_, name);
    if (!mesh_ || place == order_.end()) return;
    // The smallest index counts, so one `fix_points` serves several deferred moves. Moving 2 in 1,
    // 2, 3, 4 gives 1, 3, 4, 2 and index 1.
    first_moved_ = std::min(first_moved_, std::size_t(place - order_.begin()));
    std::rotate(place, place + 1, order_.end());
    if (!deferred) fix_points();
}

void mesh_object::fix_points() {
    if (!mesh_) return;
    for (std::size_t i = first_moved_; i < order_.size(); ++i) {
        auto& piece = pieces_[order_[i]];
        piece.point_id = 4 * i;
        const auto& t = piece.texture;
        auto* vertex = &mesh_->vertices[piece.point_id];
        // The corners run top left, bottom left, bottom right, top right, and must match those in
        // `correct_vertices`.
        vertex[0].u = vertex[1].u = t.x_min, vertex[2].u = vertex[3].u = t.x_max;
        vertex[0].v = vertex[3].v = t.y_min, vertex[1].v = vertex[2].v = t.y_max;
        correct_vertices(piece);
    }
    first_moved_ = order_.size();
}

void mesh_object::enterFrame() {
    // While a transition runs, `changed` is not read and so stays set for the step after it.
    for (auto& [name, piece] : pieces_)
        if (piece.running > 0 || std::exchange(piece.changed, false)) correct_vertices(piece);
}

void mesh_object::correct_vertices(const mesh_piece& piece) {
    const auto place = engine::placed(piece.x, piece.y, piece.rotation, piece.x_scale, piece.y_scale);
    // The anchor is the origin: at 0.5 a width of 40 runs from -20 to 20.
    const float left = -piece.anchor_x * piece.width, top = -piece.anchor_y * piece.height;
    const float right = left + piece.width, bottom = top + piece.height;
    const engine::point corners[] = {{left, top}, {left, bottom}, {right, bottom}, {right, top}};
    auto* vertex = &mesh_->vertices[piece.point_id];
    for (auto corner : corners) {
        const auto shown = place(corner);
        vertex->x = shown.x, vertex->y = shown.y, ++vertex;
    }
}

mesh_object& lib_mesh::new_mesh(std::string_view texture, float width, float height) {
    return engine::create<mesh_object>(texture, width, height);
}
