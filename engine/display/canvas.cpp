#include "engine/display/canvas.hpp"

#include <cmath>

#include "engine/render/painter.hpp"
#include "engine/render/screen.hpp"

namespace engine {

namespace {
int pixels(float points) { return std::max(1, int(std::ceil(points * screen::pixels_per_point() - 0.01f))); }
}  // namespace

snapshot::snapshot(float width, float height) : picture(width, height), content_(std::make_unique<group>()) {
    hold(*content_);
}
snapshot::~snapshot() = default;

drawn_texture& snapshot::texture() {
    const int wide = pixels(w), high = pixels(h);
    if (!texture_ || (!keeps_texture_ && (texture_->width() != wide || texture_->height() != high))) {
        texture_ = std::make_unique<drawn_texture>(wide, high);
        valid_ = false;
    }
    return *texture_;
}

void snapshot::paint_once(display_object& object) {
    auto& on = texture();
    painter(on.as_surface(), {on.width() / w, 0, 0, on.height() / h, on.width() / 2.f, on.height() / 2.f}).draw(object);
}

void snapshot::draw(painter& to) {
    auto& from = texture();
    if (!valid_ && !keeps_texture_) {
        from.clear();
        paint_once(*content_);
        valid_ = true;
    }
    const texture_region whole = {.page = &from, .width = w, .height = h};
    region_ = &whole;
    picture::draw(to);
    region_ = nullptr;
}

canvas::canvas(float width, float height) : snapshot(width, height) { keeps_texture_ = true; }

void canvas::paint(display_object& stroke) {
    paint_once(stroke);
    stroke.remove();
}

void canvas::clear() { texture().clear(); }

bool save_png(display_object& object, const std::string& file) {
    const box all = object.bounds();
    const float scale = screen::pixels_per_point();
    drawn_texture on(pixels(all.width()), pixels(all.height()));
    {
        painter to(on.as_surface(), {scale, 0, 0, scale, -all.x_min * scale, -all.y_min * scale});
        object.draw(to);
    }
    return on.save(file);
}

}  // namespace engine
