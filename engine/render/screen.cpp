// The `screen` functions of engine/stage.hpp.
#include "engine/render/screen.hpp"

#include <algorithm>

namespace engine::screen {

namespace {

constexpr float most_width = 704, most_height = 360;

int width_now = 1136, height_now = 640;
insets safe_now;

box centred(float width, float height) {
    return {(content_width - width) / 2, (content_height - height) / 2, (content_width + width) / 2,
            (content_height + height) / 2};
}

}  // namespace

void set(int width, int height, const insets& safe_area) {
    width_now = std::max(width, 1), height_now = std::max(height, 1);
    safe_now = safe_area;
}

int width() { return width_now; }
int height() { return height_now; }

float pixels_per_point() { return std::min(width_now / content_width, height_now / content_height); }

box visible_area() { return centred(width_now / pixels_per_point(), height_now / pixels_per_point()); }

box play_area() {
    const box visible = visible_area();
    return centred(std::min(visible.width(), most_width), std::min(visible.height(), most_height));
}

insets safe_area() {
    const box visible = visible_area(), play = play_area();
    const float beside = (visible.width() - play.width()) / 2, above = (visible.height() - play.height()) / 2;
    const auto rest = [](float inset, float covered) { return std::max(inset - covered, 0.f); };
    return {rest(safe_now.left, beside), rest(safe_now.top, above), rest(safe_now.right, beside),
            rest(safe_now.bottom, above)};
}

bool high_resolution() { return pixels_per_point() >= 1.5f; }

transform content_to_pixels(float scale) {
    const float size = pixels_per_point() * scale;
    const box visible = visible_area();
    return {size, 0, 0, size, -visible.x_min * size, -visible.y_min * size};
}

}  // namespace engine::screen
