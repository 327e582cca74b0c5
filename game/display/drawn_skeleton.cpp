/*
 * Turns a skeleton's pose into textured meshes. An update moves the clips on, applies them and
 * computes the bones, which leads to draw. That walks the slots in drawing order and gathers
 * neighbours of equal look into one batch: open_batch readies a mesh, batch fills it, and flush
 * gives it colour and effect and counts it. Meshes are kept between drawings and used again by
 * their place in the row.
 */
#include "game/display/drawn_skeleton.hpp"

#include "game/frame/utils/helpers.hpp"

namespace {

engine::blend_mode blend_of(skeletal::blend_mode mode) {
    // Indexed by the mode's number, so the order here has to follow that of skeletal::blend_mode.
    constexpr engine::blend_mode modes[] = {engine::blend_mode::normal, engine::blend_mode::add,
                                            engine::blend_mode::multiply, engine::blend_mode::screen};
    return modes[static_cast<int>(mode)];
}

// Keeps the effect that a mesh has when it is the same one: only its parameters change then.
engine::effect& use(engine::mesh& mesh, std::string_view effect) {
    if (!mesh.effect || mesh.effect.definition()->name != effect) mesh.effect = engine::effect(effect);
    return mesh.effect;
}

void add_vertex(engine::mesh& to, const skeletal::vertex& each) {
    to.vertices.push_back({each.place.x, each.place.y, each.on_page.x, each.on_page.y});
}

// Splits the polygon into a fan around its first corner. Five corners added after 10 vertices give
// the triangles 10 11 12, 10 12 13 and 10 13 14. Fewer than three corners give no triangle.
void add_polygon(engine::mesh& to, const std::vector<skeletal::vertex>& corners) {
    auto first = static_cast<std::uint16_t>(to.vertices.size());
    for (const auto& corner : corners) add_vertex(to, corner);
    for (std::uint16_t next = 1; next + 1u < corners.size(); ++next)
        to.indices.insert(to.indices.end(), {first, std::uint16_t(first + next), std::uint16_t(first + next + 1)});
}

// Filled anew by each call of batch; nothing in it may be relied on after that call.
std::vector<skeletal::vertex> placed;  // the attachment being drawn, by whichever skeleton

}  // namespace

drawn_skeleton::drawn_skeleton(std::shared_ptr<skeletal::skeleton_data> data)
    : skeletal::skeleton(data), state(std::make_shared<skeletal::animation_state>(data)) {}

std::shared_ptr<drawn_skeleton> drawn_skeleton::make(std::shared_ptr<skeletal::skeleton_data> data,
                                                     engine::group& parent) {
    // Written with `new` because make_shared can't reach the private constructor.
    std::shared_ptr<drawn_skeleton> made(new drawn_skeleton(std::move(data)));
    made->group = parent.add<skeleton_group>();
    // A weak pointer on the group's side: the group doesn't keep the skeleton alive.
    made->group->skeleton = made;
    return made;
}

void drawn_skeleton::set_skin(std::string_view name, bool no_pose) {
    if (!combined_skin) combined_skin = std::make_shared<skeletal::skin>("combined_skin");
    // A skin that isn't in the data yet is loaded and then looked for again. If it still isn't
    // there, the combined skin stays as it was.
    if (!data->findSkin(name)) data->load_skin(name);
    if (auto added = data->findSkin(name)) combined_skin->add(*added);
    set_skin(combined_skin);
    // With `no_pose` the picture isn't redrawn here; it changes with the next
    // updateWorldTransform.
    if (no_pose) return;
    setToSetupPose();
    updateWorldTransform();
}

void drawn_skeleton::take_along(engine::display_object& thing, int slot) const {
    const skeletal::attachment* shown = slots[std::size_t(slot)].attachment.get();
    if (!shown) return;
    engine::box seen = engine::nowhere;
    place_vertices(slot, *shown, [&](auto, skeletal::vec2 at) { seen.include({at.x, at.y}); });
    // Goes through two transforms, from the group to its parent and from there to what holds the
    // parent. `thing` has to lie in that same space for the place to be right.
    const engine::point middle = group->parent()->local_transform()(group->local_transform()(seen.centre()));
    thing.x = middle.x, thing.y = middle.y;
}

void drawn_skeleton::remove_skin(std::string_view name) {
    auto removed = data->findSkin(name);
    if (!removed || !combined_skin) return;
    combined_skin->remove(*removed);
    set_skin(combined_skin);
}

void drawn_skeleton::update_without_transform(float seconds) {
    auto alive = shared_from_this();  // a listener may drop it
    state->update(seconds);
    state->apply(*this);
}

void drawn_skeleton::update(float seconds) {
    // Held here too, since the hold inside update_without_transform ends when that returns, and
    // the transform is still to come.
    auto alive = shared_from_this();
    update_without_transform(seconds);
    updateWorldTransform();
}

void drawn_skeleton::updateWorldTransform() {
    skeletal::skeleton::updateWorldTransform();
    if (group) draw();
}

// ---- the picture: attachments in a row that look alike share a mesh -------------------------------------------------

drawn_skeleton::look drawn_skeleton::look_of(int slot, const skeletal::attachment& shown) const {
    skeletal::colour colour = tint * slot_tint(slot) * shown.tint;
    // The colour is scaled by its own alpha: red 0.8 at alpha 0.5 becomes 0.4.
    if (premultipliedAlpha) colour.r *= colour.a, colour.g *= colour.a, colour.b *= colour.a;
    auto own = exposure_list.find(shown.name);
    // An entry takes the place of the global exposure even when it is empty: it then counts as 0
    // and switches exposure off for this attachment.
    float exposure = own == exposure_list.end() ? global_exposure : own->second.value_or(0);
    bool hue = hue_list.contains(shown.name);
    return {shown.page.get(), colour, data->slots[slot].blend, exposure, pale, hue, slot != light_slot};
}

void drawn_skeleton::draw() {
    batches = 0;
    if (vertexEffect) vertexEffect->begin(*this);
    engine::mesh* open = nullptr;
    look current{};
    for (int slot : draw_order) {
        // A slot on an inactive bone shows nothing, yet the clipper is still told of it below,
        // because a clip may end there.
        const bool active = bones[data->slots[slot].bone].active;
        const skeletal::attachment* shown = active ? slots[slot].attachment.get() : nullptr;
        if (shown && shown->type == skeletal::attachment::kind::clipping) {
            clipper_.start(*this, slot, *shown);
            continue;
        }
        if (shown && shown->drawn()) {
            look next = look_of(slot, *shown);
            if (!open || next != current) {
                // The old batch is flushed before the next is opened: flush raises `batches`, and
                // open_batch picks its mesh by that number.
                if (open) flush(current);
                open = &open_batch(current = next);
            }
            batch(*open, slot, *shown);
        }
        clipper_.end(slot);
    }
    if (open) flush(current);
    // Closes a clip whose last slot did not come up in the loop.
    clipper_.end();
    if (vertexEffect) vertexEffect->end();

    // Takes away what the previous drawing needed beyond this one: with 5 meshes before and 3 now,
    // the last two go.
    for (std::size_t i = batches; i < meshes_.size(); ++i)
        if (auto* unused = meshes_[i].mesh.get()) unused->remove();
    meshes_.resize(batches);
}

engine::mesh& drawn_skeleton::open_batch(const look& next) {
    if (static_cast<std::size_t>(batches) == meshes_.size()) meshes_.emplace_back();
    auto& [mesh, page] = meshes_[batches];
    // A mesh is tied to its page's texture. For another page a new mesh is made and put where the
    // old one was, so that the order of drawing holds.
    if (!mesh || page != next.page) {
        engine::mesh& made = group->add<engine::mesh>(next.page->texture);
        if (mesh) {
            group->insert(made, mesh.get());
            mesh->remove();
        }
        mesh = made, page = next.page;
    }
    mesh->vertices.clear(), mesh->indices.clear();
    return *mesh;
}

void drawn_skeleton::batch(engine::mesh& into, int slot, const skeletal::attachment& shown) {
    placed.resize(shown.outline->size());
    place_vertices(slot, shown, [&](std::size_t i, skeletal::vec2 place) { placed[i] = {place, shown.on_page[i]}; });

    const auto& triangles = shown.outline->triangles;
    if (clipper_.active()) {
        // Each triangle is cut by itself and may come back as polygons with more corners, so the
        // vertices can't be shared as they are below.
        for (std::size_t i = 0; i < triangles.size(); i += 3) {
            clipper_.cut({placed[triangles[i]], placed[triangles[i + 1]], placed[triangles[i + 2]]},
                         [&](const auto& corners) { add_polygon(into, corners); });
        }
    } else {
        std::size_t first = into.vertices.size();
        for (const auto& each : placed) add_vertex(into, each);
        // Indices count from the attachment's own first vertex and are shifted to where it starts
        // in the mesh: with 4 vertices there already, 2 becomes 6.
        for (std::uint16_t index : triangles) into.indices.push_back(static_cast<std::uint16_t>(first + index));
    }
}

void drawn_skeleton::flush(const look& done) {
    engine::mesh& mesh = *meshes_[batches].mesh;
    if (mesh.vertices.size() < 3) return;  // clipped away: the next batch takes the mesh
    // Works on the finished vertices, so corners made by clipping are moved as well.
    if (vertexEffect) {
        for (auto& each : mesh.vertices) {
            skeletal::vertex moved{{each.x, each.y}, {each.u, each.v}};
            vertexEffect->transform(moved);
            each = {moved.place.x, moved.place.y, moved.on_page.x, moved.on_page.y};
        }
    }
    mesh.tint = {done.colour.r, done.colour.g, done.colour.b, 1};
    mesh.alpha = done.colour.a;
    mesh.blend = blend_of(done.blend);
    mesh.touchable = done.touchable;
    // A mesh has one effect at a time: hue goes before exposure, and exposure before pale. The
    // last branch clears what an earlier drawing left on a mesh that is used again.
    if (done.hue) {
        engine::effect& overlay = use(mesh, "filter.custom.hue_overlay");
        engine::colour colour = utils::hue_to_rgb(hue_angle);
        overlay.set("color", colour.r, 0), overlay.set("color", colour.g, 1), overlay.set("color", colour.b, 2);
        overlay.set("intensity", hue_intensity);
    } else if (done.exposure != 0) {
        use(mesh, "filter.exposure").set("exposure", done.exposure);
    } else if (done.pale) {
        use(mesh, "filter.custom.pale");
    } else if (mesh.effect) {
        mesh.effect = {};
    }
    ++batches;
}
