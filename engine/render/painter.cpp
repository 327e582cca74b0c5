/*
 * Turns objects, and those drawn inside them, into vertices in pixels that go straight into the
 * batch. The transform and alpha of an object are multiplied into `place_` and `alpha_` while it
 * draws, and put back afterwards. Clips and masks change `inside_` and stack the earlier state in
 * `outside_`, so each `clip` needs its `unclip`. A picture or shape is first tested for being in
 * sight, then gets its page, then its look, and only then its vertices, since the batch counts new
 * indices to the look last chosen.
 */
#include "engine/render/painter.hpp"

#include <algorithm>
#include <cmath>

#include "engine/guard.hpp"

namespace engine {

namespace {

constexpr int most_covers = 6;

// The colour is multiplied by its alpha before it is packed, red in the lowest byte. Red 1 at
// alpha 0.5 gives 0.5 * 255 + 0.5 = 128 in both bytes; with `add` the alpha byte is 0 and the red
// stays 128. Values are cut off after the multiplication, so a red of 2 at alpha 0.5 still gives
// 255.
std::uint32_t pack(const colour& c, float alpha, blend_mode blend) {
    const auto part = [](float value) { return std::uint32_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    const float a = std::min(c.a * alpha, 1.f);
    // Premultiplied light without alpha is added to what lies below.
    const std::uint32_t kept = blend == blend_mode::add ? 0 : part(a);
    return part(c.r * a) | part(c.g * a) << 8 | part(c.b * a) << 16 | kept << 24;
}

// Light that is added has no kind of its own: `pack` has taken away its alpha, so it goes out as
// `over` and can share a draw call with normal pictures.
blending blending_of(blend_mode mode) {
    switch (mode) {
        case blend_mode::multiply: return blending::multiply;
        case blend_mode::screen: return blending::screen;
        case blend_mode::erase: return blending::erase;
        default: return blending::over;
    }
}

const texture_region& plain() {
    static const texture_region region = {.page = &white(), .width = 1, .height = 1, .solid_edge = true};
    return region;
}

colour operator*(const colour& a, const colour& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

// Needs at least one vertex, for the box starts at the first.
box around(std::span<const mesh_vertex> vertices) {
    box all = {vertices[0].x, vertices[0].y, vertices[0].x, vertices[0].y};
    for (const auto& corner : vertices) all.include({corner.x, corner.y});
    return all;
}

// How far each corner of an outline moves when its edges move outwards by half a pixel.
std::vector<point> spread(std::span<const mesh_vertex> outline, const transform& to_pixels) {
    // Normals are taken in pixels, after the transform, so that the rim is equally wide at every
    // scale.
    const std::size_t count = outline.size();
    std::vector<point> corners, normals, moves;
    for (const auto& corner : outline) corners.push_back(to_pixels(point{corner.x, corner.y}));
    float area = 0;
    for (std::size_t n = 0; n < count; ++n) {
        const point from = corners[n], to = corners[(n + 1) % count];
        area += from.x * to.y - to.x * from.y;
        const float x = to.x - from.x, y = to.y - from.y, length = std::max(std::hypot(x, y), 1e-6f);
        normals.push_back({y / length, -x / length});
    }
    // The sign of the area tells which way round the outline goes, also after mirroring, and turns
    // the normals outwards. The square (0,0), (1,0), (1,1), (0,1) sums up to 2, so its `half` is
    // 0.5.
    const float half = area > 0 ? 0.5f : -0.5f;
    for (std::size_t n = 0; n < count; ++n) {
        const point a = normals[(n + count - 1) % count], b = normals[n];
        // This moves both edges at the corner by half a pixel: the first corner of that square
        // goes by (-0.5, -0.5). A sharp corner would shoot far out; the bound of 0.25 keeps its
        // move below 1.42 pixels.
        const float stretch = half / std::max(1 + a.x * b.x + a.y * b.y, 0.25f);
        moves.push_back({(a.x + b.x) * stretch, (a.y + b.y) * stretch});
    }
    return moves;
}

}  // namespace

painter::painter(const surface& target, const transform& place, bool still)
    : still(still), batch_(target), place_(place),
      inside_{{0, 0, std::int16_t(target.width), std::int16_t(target.height)}, -1} {}

// The root of the area that a unit square takes up: scaled by 2 across and 8 down, this is 4.
float painter::pixels_per_point() const { return std::sqrt(std::abs(place_.determinant())); }

// A mask is a cover around the object's own drawing, and holds for the objects inside it too. If
// its picture isn't found, nothing of the object is drawn.
void painter::draw(display_object& object) {
    if (!object.visible || object.alpha <= 0) return;
    const transform outer = place_;
    const float outer_alpha = alpha_;
    place_ = place_ * object.local_transform();
    alpha_ *= std::min(object.alpha, 1.f);
    if (object.mask.picture.empty()) {
        object.draw(*this);
    } else if (const auto* picture = find_picture(object.mask.picture)) {
        const auto& [path, x, y, x_scale, y_scale, rotation] = object.mask;
        // Puts the middle of the picture at the mask's origin: at 40 by 20, the unit square
        // reaches from (-20, -10) to (20, 10).
        const transform unit = {picture->width, 0, 0, picture->height, -picture->width / 2, -picture->height / 2};
        cover_with(on_page(*picture), place_ * placed(x, y, rotation, x_scale, y_scale) * unit);
        object.draw(*this);
        unclip();
    }
    place_ = outer;
    alpha_ = outer_alpha;
}

void painter::clip(const box& own) {
    // The window is always upright, so any turned box, even by a quarter, becomes a cover with the
    // plain picture.
    if (place_.b != 0 || place_.c != 0)
        return cover_with(plain(), place_ * transform{own.width(), 0, 0, own.height(), own.x_min, own.y_min});
    outside_.push_back(inside_);
    page_ = nullptr;
    const box pixels = place_(own);
    auto& [x, y, width, height] = inside_.window;
    // Edges are rounded and kept inside the present window, the far one never before the near one,
    // so that no size turns negative. In a window from 0 to 100, a box from 80.4 to 130 leaves 80
    // to 100, and one from 120 to 150 leaves a width of 0.
    const auto limit = [](float value, int low, int high) { return std::clamp(int(std::lround(value)), low, high); };
    const int left = limit(pixels.x_min, x, x + width), right = limit(pixels.x_max, left, x + width);
    const int top = limit(pixels.y_min, y, y + height), bottom = limit(pixels.y_max, top, y + height);
    inside_.window = {std::int16_t(left), std::int16_t(top), std::int16_t(right - left), std::int16_t(bottom - top)};
}

void painter::unclip() {
    inside_ = outside_.back();
    outside_.pop_back();
    page_ = nullptr;
}

void painter::cover_with(const texture_region& picture, const transform& unit_to_pixels) {
    // Comes before the early returns, so that `unclip` finds its entry even when no cover is
    // added.
    outside_.push_back(inside_);
    page_ = nullptr;
    // Such a transform has no inverse, so an empty window does the hiding.
    if (std::abs(unit_to_pixels.determinant()) < 1e-6f) {  // shrunk to nothing
        inside_.window = {};
        return;
    }
    // Covers are chained through `below`. A seventh inside six others is reported and left out;
    // what it surrounds is still limited by the six.
    int depth = 1;
    for (int i = inside_.cover; i >= 0; i = batch_.covers[i].below) ++depth;
    if (depth > most_covers) return report_error("More than 6 masks inside each other");
    batch_.covers.push_back({unit_to_pixels.inverse(), picture, inside_.cover});
    inside_.cover = std::int16_t(batch_.covers.size() - 1);
}

// The result may be `located_`, which the next picture without a page overwrites, so it serves for
// one drawing only.
const texture_region& painter::located(const texture_region* picture) {
    if (!picture) return plain();
    if (!picture->page) return located_ = on_page(*picture);
    picture->seen = true;
    return *picture;
}

// What nobody sees needn't be drawn. What stands within half a screen of it will soon be needed.
bool painter::in_sight(const box& pixels, const texture_region* picture) const {
    const auto within = [&](int around) {
        const auto& [x, y, width, height] = inside_.window;
        return pixels.x_max > x - around && pixels.x_min < x + width + around && pixels.y_max > y - around &&
               pixels.y_min < y + height + around;
    };
    if (within(0)) return true;
    if (picture && !still && within(batch_.target.width / 2)) expect(*picture);
    return false;
}

void painter::choose_look(const texture_region& picture, const paint& with) {
    const bool filtered = with.effect && *with.effect;
    // Compares only page and blend. That is enough because `page_` is null after each change of
    // window or cover, and after a filtered picture, whose kernel must not carry over to the next.
    if (picture.page == page_ && with.blend == blend_ && !filtered) return;
    look chosen = {picture.page, inside_.window, -1, inside_.cover, blending_of(with.blend)};
    if (filtered) {
        kernel_use use = {*with.effect, picture};
        // The same effect on the same picture several times in a row shares one entry, so that the
        // looks are equal and no new draw call begins.
        if (batch_.kernels.empty() || batch_.kernels.back() != use) batch_.kernels.push_back(std::move(use));
        chosen.kernel = std::int16_t(batch_.kernels.size() - 1);
    }
    batch_.use(chosen);
    page_ = filtered ? nullptr : picture.page;
    blend_ = with.blend;
}

void painter::draw(const texture_region* picture, const box& place, const paint& with) {
    const point corner = place_(point{place.x_min, place.y_min});
    const point along = {place_.a * place.width(), place_.b * place.width()};  // the upper side
    const point down = {place_.c * place.height(), place_.d * place.height()};
    // The negative parts lead to the upper left of the upright box around a turned or mirrored
    // one. With `along` (30, 10) and `down` (-10, 30) it begins 10 to the left of the corner and
    // measures 40 by 40.
    const float left = corner.x + std::min(along.x, 0.f) + std::min(down.x, 0.f);
    const float top = corner.y + std::min(along.y, 0.f) + std::min(down.y, 0.f);
    const float wide = std::abs(along.x) + std::abs(down.x), high = std::abs(along.y) + std::abs(down.y);
    if (!in_sight({left, top, left + wide, top + high}, picture)) return;

    const texture_region& region = located(picture);
    choose_look(region, with);
    // Turned edges would show steps, so a solid picture goes out as an outline of four corners
    // with a smoothed rim. The vertices have to go once around, as `rim` demands.
    if (region.solid_edge && (place_.b != 0 || place_.c != 0) && wide > 8) {
        const mesh_vertex vertices[] = {{place.x_min, place.y_min, 0, 0}, {place.x_min, place.y_max, 0, 1},
                                        {place.x_max, place.y_max, 1, 1}, {place.x_max, place.y_min, 1, 0}};
        static constexpr std::uint16_t indices[] = {0, 1, 2, 0, 2, 3};
        return draw(picture, triangles{vertices, indices, {}, 4}, with);
    }
    const std::uint32_t tint = pack(with.tint, alpha_, with.blend);
    const auto [v, i, first] = batch_.add(4, 6);
    v[0] = {corner.x, corner.y, region.u0, region.v0, tint};
    v[1] = {corner.x + down.x, corner.y + down.y, region.u0, region.v1, tint};
    v[2] = {corner.x + along.x + down.x, corner.y + along.y + down.y, region.u1, region.v1, tint};
    v[3] = {corner.x + along.x, corner.y + along.y, region.u1, region.v0, tint};
    i[0] = first, i[1] = first + 1, i[2] = first + 2, i[3] = first, i[4] = first + 2, i[5] = first + 3;
}

void painter::draw(const texture_region* picture, const triangles& shape, const paint& with) {
    if (shape.indices.empty() || !in_sight(place_(around(shape.vertices)), picture)) return;
    const texture_region& region = located(picture);
    const int count = int(shape.vertices.size()), rim = region.solid_edge ? shape.rim : 0;

    // The edge fades out over one pixel: half a pixel inside it to half a pixel outside.
    const auto outwards = rim > 0 ? spread(shape.vertices.first(rim), place_) : std::vector<point>();

    choose_look(region, with);
    // Each rim corner gets a twin and each rim edge two more triangles: a square of 4 vertices and
    // 6 indices takes 8 and 30. The loops below must fill exactly that many.
    const auto [v, i, first] = batch_.add(count + rim, int(shape.indices.size()) + rim * 6);
    const auto write = [&](vertex& to, const mesh_vertex& from, point shift, std::uint32_t tint) {
        const point at = place_(point{from.x, from.y});
        to = {at.x + shift.x, at.y + shift.y, region.u0 + from.u * (region.u1 - region.u0),
              region.v0 + from.v * (region.v1 - region.v0), tint};
    };
    const std::uint32_t one_tint = pack(with.tint, alpha_, with.blend);
    for (int n = 0; n < count; ++n) {
        const point shift = n < rim ? point{-outwards[n].x, -outwards[n].y} : point{};
        write(v[n], shape.vertices[n], shift,
              shape.tints.empty() ? one_tint : pack(with.tint * shape.tints[n], alpha_, with.blend));
    }
    // The twin of corner n stands at count + n, moved outwards and fully transparent.
    for (int n = 0; n < rim; ++n) write(v[count + n], shape.vertices[n], outwards[n], 0);

    std::uint16_t* index = i;
    for (const auto n : shape.indices) *index++ = first + n;
    // A strip joins corners and twins, and the modulo closes it: in a square the last edge gives
    // 3, 7, 4 and 3, 4, 0.
    for (int n = 0; n < rim; ++n) {
        const int next = (n + 1) % rim;
        for (const int corner : {n, count + n, count + next, n, count + next, next}) *index++ = first + corner;
    }
}

}  // namespace engine
