/*
 * Draws objects into textures and shows these as pictures. A snapshot's draw() asks texture_now(),
 * which paints the group again only if it was invalidated or the texture had to be replaced; a
 * canvas keeps one texture and adds to it. An effect that doesn't move is applied to a second
 * texture, which is reused until the content or the effect changes.
 */
#include "engine/display/canvas.hpp"

#include <cmath>
#include <utility>

#include "engine/render/painter.hpp"
#include "engine/render/screen.hpp"

namespace engine {

namespace {
// Rounds up, but forgives a hundredth of a pixel so that float noise adds none: 150.004 gives 150
// and 150.2 gives 151. At least one pixel remains for an empty size.
int pixels(float points) { return std::max(1, int(std::ceil(points * screen::pixels_per_point() - 0.01f))); }
}  // namespace

snapshot::snapshot(float width, float height) : picture(width, height), content_(std::make_unique<group>()) {
    hold(*content_);
}
// Defined here because the unique_ptrs need the complete drawn_texture to delete it.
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
    // Scales points to the texture's real pixels and puts the origin at its centre, where the
    // group's coordinates begin.
    painter(on.as_surface(), {on.width() / w, 0, 0, on.height() / h, on.width() / 2.f, on.height() / 2.f}).draw(object);
    filtered_valid_ = false;
}

void snapshot::wipe() {
    texture().clear();
    filtered_valid_ = false;
}

drawn_texture& snapshot::texture_now() {
    auto& now = texture();
    if (!valid_ && !keeps_texture_) {
        wipe();
        paint_once(*content_);
        valid_ = true;
    }
    return now;
}

// An effect that stands still is applied once, not in every drawing: an outline reads each texel dozens of times.
drawn_texture& snapshot::filtered(drawn_texture& from) {
    const int wide = from.width(), high = from.height();
    // Effects are equal when definition and all values are, so changing one parameter is enough to
    // filter again.
    if (filtered_valid_ && filtered_by_ == effect) return *filtered_;
    if (!filtered_ || filtered_->width() != wide || filtered_->height() != high)
        filtered_ = std::make_unique<drawn_texture>(wide, high);
    filtered_->clear();
    const texture_region whole = {.page = &from};
    painter(filtered_->as_surface(), {}).draw(&whole, box{0, 0, float(wide), float(high)}, {.effect = &effect});
    filtered_by_ = effect;
    filtered_valid_ = true;
    return *filtered_;
}

// The first time it is painted in any case: that reads its pictures before somebody sees them.
void snapshot::draw(painter& to) {
    if (texture_ && !to.sees(bounds())) return;
    static const engine::effect none;
    drawn_texture* shown = &texture_now();
    const bool still = effect && !effect.definition()->moves();
    if (still) shown = &filtered(*shown);
    const texture_region whole = {.page = shown, .width = w, .height = h};
    // An effect already applied by filtered() must not be applied a second time.
    draw_filled(to, &whole, still ? none : effect);
}

void snapshot_view::draw(painter& to) {
    // The ref reads empty once the snapshot has left the display; then nothing is drawn.
    if (!of_ || !to.sees(bounds())) return;
    const texture_region whole = {.page = &of_->texture_now(), .width = w, .height = h};
    draw_filled(to, &whole, effect);
}

// What was painted is gone from the display and couldn't be drawn again, so a new resolution must
// not replace the texture.
canvas::canvas(float width, float height) : snapshot(width, height) { keeps_texture_ = true; }

void canvas::paint(display_object& stroke) {
    // Painting comes first, since remove() ends the stroke's life.
    paint_once(stroke);
    stroke.remove();
}

void canvas::clear() { wipe(); }

}  // namespace engine
