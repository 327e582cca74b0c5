/*
 * Draws a picture's fill by one of two routes. A plain one goes to the painter as a box; one with
 * moved corners, a gradient or tiling becomes a mesh. For the mesh, each point of a unit sheet is
 * mapped twice: through the corners to its place, and through the tiling to its spot in the
 * picture.
 */
#include <cmath>
#include <numbers>

#include "engine/display/picture.hpp"
#include "engine/render/painter.hpp"

namespace engine {

namespace {

// A sheet of squares between four corners, so finely divided that no diagonal shows when they move apart.
// The outer vertices come first, once around.
struct sheet {
    std::vector<point> places;  // 0 to 1 in both directions
    std::vector<std::uint16_t> indices;
    int rim;

    explicit sheet(int parts) : rim(4 * parts) {
        // Maps grid positions to vertex numbers, -1 while a position has none. This lets the rim
        // be numbered first and the full pass below add only the inner points.
        std::vector<int> numbers((parts + 1) * (parts + 1), -1);
        const auto add = [&](int column, int row) {
            int& number = numbers[row * (parts + 1) + column];
            if (number >= 0) return;
            number = int(places.size());
            places.push_back({float(column) / parts, float(row) / parts});
        };
        // Down the left, along the bottom, up the right and back along the top, each side leaving
        // its last corner to the next. One part gives (0,0), (0,1), (1,1), (1,0), the order of
        // corner_places.
        for (int i = 0; i < parts; ++i) add(0, i);
        for (int i = 0; i < parts; ++i) add(i, parts);
        for (int i = parts; i > 0; --i) add(parts, i);
        for (int i = parts; i > 0; --i) add(i, 0);
        for (int row = 0; row <= parts; ++row)
            for (int column = 0; column <= parts; ++column) add(column, row);
        for (int row = 0; row < parts; ++row) {
            for (int column = 0; column < parts; ++column) {
                const int first = row * (parts + 1) + column, below = first + parts + 1;
                for (const int corner : {first, below, below + 1, first, below + 1, first + 1})
                    indices.push_back(std::uint16_t(numbers[corner]));
            }
        }
    }
};

point between(const std::array<point, 4>& corners, point at) {
    const auto mix = [](point a, point b, float t) { return point{a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t}; };
    return mix(mix(corners[0], corners[3], at.x), mix(corners[1], corners[2], at.x), at.y);
}

// From 0 to 1 across a rectangle of that size to 0 to 1 across the picture that fills it.
transform on_picture(const tiling& lie, float width, float height) {
    // A zero here would divide by zero below, so such a tiling falls back to the transform of an
    // untiled picture.
    if (lie.x_scale == 0 || lie.y_scale == 0 || width == 0 || height == 0) return {};
    const transform points = {width, 0, 0, height, -width / 2, -height / 2};
    // Works in points around the middle, so that rotation doesn't skew a rectangle that isn't
    // square. With x_scale 0.5 and width 100, the edges at -50 and 50 become -0.5 and 1.5: two
    // pictures across.
    return placed(0.5f + lie.x, 0.5f + lie.y, 0, 1 / (lie.x_scale * width), 1 / (lie.y_scale * height)) *
           placed(0, 0, -lie.rotation, 1, 1) * points;
}

// Tells whether the fill stays within one picture and needs no repeating; the tolerance absorbs
// rounding at the edges.
bool inside(const transform& to_picture) {
    const box seen = to_picture(box{0, 0, 1, 1});
    constexpr float nearly = 1e-4f;
    return seen.x_min > -nearly && seen.y_min > -nearly && seen.x_max < 1 + nearly && seen.y_max < 1 + nearly;
}

}  // namespace

colour gradient::at(point place) const {
    const float angle = rotation * std::numbers::pi_v<float> / 180, across = -std::sin(angle), down = std::cos(angle);
    // Dividing by the sum puts the ends of the gradient exactly on the outermost corners. At 45
    // degrees the top right gets t = 0 and the bottom left t = 1.
    const float t = 0.5f + ((place.x - 0.5f) * across + (place.y - 0.5f) * down) / (std::abs(across) + std::abs(down));
    const auto mix = [t](float a, float b) { return a + (b - a) * t; };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

void picture::draw(painter& to) {
    if (region_ || path_.empty()) draw_filled(to, region_, effect);  // a missing picture was reported when it was set
}

void picture::draw_filled(painter& to, const texture_region* region, const engine::effect& filter) const {
    if (corners != engine::corners{} || gradient_fill || tiled) return draw_shaped(to, region, filter);
    const float left = -anchor_x * w, top = -anchor_y * h;
    to.draw(region, box{left, top, left + w, top + h}, {tint, blend, &filter});
}

void picture::draw_shaped(painter& to, const texture_region* region, const engine::effect& filter) const {
    static const sheet flat(1), bent(8);
    const auto& c = corners;
    // The corners still form a parallelogram, which two triangles show without a bend. Moving x1
    // and x4 by 10 gives 10 - 0 + 0 - 10 = 0; moving x1 alone needs the sheet of 64 squares.
    const bool parallel = c.x1 - c.x2 + c.x3 - c.x4 == 0 && c.y1 - c.y2 + c.y3 - c.y4 == 0;
    const sheet& form = parallel ? flat : bent;

    texture_region endless;
    const transform to_picture = tiled ? on_picture(*tiled, w, h) : transform{};
    // `region` may point at `endless` from here on, so that has to live until the draw call below.
    if (!path_.empty() && !inside(to_picture)) region = &(endless = repeating(*region));

    const auto places = corner_places();
    std::vector<mesh_vertex> vertices;
    std::vector<colour> tints;
    for (const point place : form.places) {
        const point at = between(places, place), seen = to_picture(place);
        vertices.push_back({at.x, at.y, seen.x, seen.y});
        if (gradient_fill) tints.push_back(gradient_fill->at(place));
    }
    to.draw(region, triangles{vertices, form.indices, tints, form.rim}, {tint, blend, &filter});
}

}  // namespace engine
