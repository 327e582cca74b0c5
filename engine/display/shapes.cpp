/*
 * Turns outlines into triangles for the painter. A closed outline is cut into triangles once, when
 * the shape is made, and those indices serve every later draw; strokes are built afresh each time,
 * since their soft edges depend on the pixel size. Circles and rounded rectangles are outlines of
 * four arcs, and open lines have no inside, only a stroke.
 */
#include "engine/display/shapes.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>

#include "engine/render/painter.hpp"

namespace engine {

namespace {

// Twice the signed area of the triangle: its sign tells on which side of the line from a to b the
// point c lies, and zero means on that line.
float turn(point a, point b, point c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

// Cuts ears off the outline until a triangle is left; any simple polygon will do.
std::vector<std::uint16_t> triangulate(const std::vector<point>& outline) {
    std::vector<std::uint16_t> left(outline.size()), triangles;
    std::iota(left.begin(), left.end(), std::uint16_t(0));
    float area = 0;
    // Sums up twice the signed area of the outline. Its sign gives the direction the corners run
    // in, and `side` makes the tests below work for both.
    for (std::size_t i = 0; i < outline.size(); ++i) area += turn({}, outline[i], outline[(i + 1) % outline.size()]);
    const float side = area < 0 ? -1 : 1;

    const auto is_ear = [&](std::size_t i) {
        const point a = outline[left[(i + left.size() - 1) % left.size()]], b = outline[left[i]],
                    c = outline[left[(i + 1) % left.size()]];
        // Corners that bend inwards or lie on a straight line are no ears.
        if (turn(a, b, c) * side <= 0) return false;
        return std::ranges::none_of(left, [&](int n) {
            const point p = outline[n];
            // Compares places, not numbers, so another corner at the same place as a, b or c
            // doesn't block the ear.
            return p != a && p != b && p != c && turn(a, b, p) * side >= 0 && turn(b, c, p) * side >= 0 &&
                   turn(c, a, p) * side >= 0;
        });
    };
    while (left.size() >= 3) {
        std::size_t ear = 0;
        while (ear < left.size() && !is_ear(ear)) ++ear;
        // Turns "not found" into 0, so that one corner goes in each round and the loop ends for
        // any outline. n corners give n - 2 triangles.
        ear %= left.size();  // none: what is left lies on a line or crosses itself
        triangles.insert(triangles.end(), {left[(ear + left.size() - 1) % left.size()], left[ear],
                                           left[(ear + 1) % left.size()]});
        left.erase(left.begin() + std::ptrdiff_t(ear));
    }
    return triangles;
}

void add_arc(std::vector<point>& outline, point centre, float radius, float from, float to) {
    // Larger arcs get more parts, but by the root of the radius: a quarter turn at radius 100
    // gives 2 * 10 * 1.57, so 31. Tiny ones still get 2.
    const int parts = std::clamp(int(2 * std::sqrt(radius) * (to - from)), 2, 128);
    for (int i = 0; i <= parts; ++i) {
        const float angle = from + (to - from) * i / parts;
        outline.push_back({centre.x + radius * std::cos(angle), centre.y + radius * std::sin(angle)});
    }
}

constexpr float quarter = std::numbers::pi_v<float> / 2;

std::vector<point> round_outline(float width, float height, float radius) {
    // A radius beyond half the shorter side would make the arcs overlap.
    radius = std::clamp(radius, 0.f, std::min(width, height) / 2);
    const float x = width / 2 - radius, y = height / 2 - radius;
    // In the order of the angles, so the end of each arc joins the start of the next. In a circle
    // all four centres fall together.
    const point centres[] = {{x, y}, {-x, y}, {-x, -y}, {x, -y}};
    std::vector<point> outline;
    for (int i = 0; i < 4; ++i) add_arc(outline, centres[i], radius, i * quarter, (i + 1) * quarter);
    // Where two arcs meet, and where the last meets the first, the same point stands twice.
    const auto same = [](point a, point b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y) < 1e-3f; };
    // Doubled points would make sides without length, which have no direction for the stroke. With
    // radius 0, each arc shrinks to one point and four corners remain.
    outline.erase(std::unique(outline.begin(), outline.end(), same), outline.end());
    while (outline.size() > 1 && same(outline.front(), outline.back())) outline.pop_back();
    return outline;
}

float distance(point from, point a, point b) {
    const float x = b.x - a.x, y = b.y - a.y, length = x * x + y * y;
    // The nearest spot on the segment as a share of its length, held between its ends; a segment
    // without length is treated as its point a.
    const float t = length > 0 ? std::clamp(((from.x - a.x) * x + (from.y - a.y) * y) / length, 0.f, 1.f) : 0;
    return std::hypot(from.x - a.x - t * x, from.y - a.y - t * y);
}

}  // namespace

shape::shape(std::vector<point> outline, bool closed) : outline_(std::move(outline)), closed_(closed) {
    // The triangles refer to corners by number, so moving the whole outline later, as set_anchor
    // does, leaves them valid.
    if (closed_ && outline_.size() >= 3) inside_ = triangulate(outline_);
}

void shape::set_anchor(float x, float y) {
    const box all = bounds();
    // Moves the points themselves. For a centred outline 100 wide, x = 0 adds 50 to each, which
    // puts its left edge at the origin. The bounds are taken beforehand because the loop changes
    // them.
    for (point& corner : outline_) corner.x += (0.5f - x) * all.width(), corner.y += (0.5f - y) * all.height();
}

box shape::bounds() const {
    if (outline_.empty()) return {};
    box all = {outline_[0].x, outline_[0].y, outline_[0].x, outline_[0].y};
    for (const point corner : outline_) all.include(corner);
    return all;
}

bool shape::hit(point own) const {
    if (closed_) return holds(outline_, own);
    for (std::size_t i = 0; i + 1 < outline_.size(); ++i)
        if (distance(own, outline_[i], outline_[i + 1]) <= stroke_width / 2) return true;
    return false;
}

void shape::draw(painter& to) {
    if (!inside_.empty() && fill.a > 0) {
        const box all = bounds();
        std::vector<mesh_vertex> vertices;
        std::vector<colour> tints;
        for (const point corner : outline_) {
            // The place within the bounds, from 0 to 1, which is what a gradient expects.
            const point at = {(corner.x - all.x_min) / all.width(), (corner.y - all.y_min) / all.height()};
            vertices.push_back({corner.x, corner.y, at.x, at.y});
            if (gradient_fill) tints.push_back(gradient_fill->at(at));
        }
        // All the vertices lie on the outline, so the rim is as long as their list.
        to.draw(nullptr, triangles{vertices, inside_, tints, int(vertices.size())}, {fill, blend, &effect});
    }
    if (stroke_width > 0 && stroke.a > 0 && outline_.size() > 1) draw_stroke(to);
}

// Four lines beside each other: the stroke's two sides, and beyond each of them, a pixel away, where it has faded out.
void shape::draw_stroke(painter& to) const {
    const std::size_t count = outline_.size();
    const float pixel = 1 / std::max(to.pixels_per_point(), 1e-6f), half = stroke_width / 2;
    // The fade is centred on the true edge. A stroke of 2 with a pixel of 0.5 gives -1.25, -0.75,
    // 0.75 and 1.25, so it looks as wide as asked.
    const float sides[] = {-half - pixel / 2, -half + pixel / 2, half - pixel / 2, half + pixel / 2};

    const auto normal = [&](std::size_t from, std::size_t next) {
        const float x = outline_[next].x - outline_[from].x, y = outline_[next].y - outline_[from].y;
        const float length = std::max(std::hypot(x, y), 1e-6f);
        return point{y / length, -x / length};
    };
    std::vector<mesh_vertex> vertices;
    std::vector<colour> tints;
    std::vector<std::uint16_t> indices;
    for (std::size_t i = 0; i < count; ++i) {
        // The ends of an open line have only one neighbouring segment and take its normal alone;
        // in a closed one the numbers wrap around.
        const bool first = !closed_ && i == 0, last = !closed_ && i + 1 == count;
        const point after = last ? normal(i - 1, i) : normal(i, (i + 1) % count);
        const point before = first ? after : normal((i + count - 1) % count, i);
        // Lengthens the offset at a bend so that the stroke keeps its width: a straight run gives
        // 0.5 and a length of 1, a right angle gives 1 and a length of 1.41. The lower bound keeps
        // the factor at 4 or less where the line nearly turns back.
        const float stretch = 1 / std::max(1 + before.x * after.x + before.y * after.y, 0.25f);
        const point out = {(before.x + after.x) * stretch, (before.y + after.y) * stretch};
        for (int side = 0; side < 4; ++side) {
            vertices.push_back({outline_[i].x + out.x * sides[side], outline_[i].y + out.y * sides[side], 0, 0});
            tints.push_back({1, 1, 1, side == 1 || side == 2 ? 1.f : 0.f});
        }
        if (last) break;
        const std::size_t here = 4 * i, next = 4 * ((i + 1) % count);
        // Three strips for each segment: fade, full colour, fade. The indices have 16 bits, and at
        // four vertices a point they reach 16384 points.
        for (int side = 0; side < 3; ++side)
            for (const std::size_t corner : {here + side, here + side + 1, next + side + 1, here + side,
                                             next + side + 1, next + side})
                indices.push_back(std::uint16_t(corner));
    }
    to.draw(nullptr, triangles{vertices, indices, tints}, {stroke, blend, &effect});
}

circle::circle(float radius) : shape(round_outline(2 * radius, 2 * radius, radius), true) {}

rounded_rectangle::rounded_rectangle(float width, float height, float radius)
    : shape(round_outline(width, height, radius), true) {}

polygon::polygon(std::vector<point> corners) : shape(std::move(corners), true) {}

polyline::polyline(std::vector<point> points) : shape(std::move(points), false) { stroke_width = 1; }

// Nothing else needs renewing: an open outline has no triangles, and bounds and stroke are worked
// out from the points each time.
void polyline::append(point next) { outline_.push_back(next); }

}  // namespace engine
