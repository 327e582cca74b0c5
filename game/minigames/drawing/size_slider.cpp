/*
 * Turns the finger's place on a short track into the brush's size and shows it by a knob, a bar
 * and a dot. The constructor starts at the middle and so overwrites the size the brush had. The
 * brush is kept by reference and must outlive the slider. The slider doesn't call update_color()
 * itself, so this has to be done whenever the paint changes.
 */
#include "game/minigames/drawing/size_slider.hpp"

#include <cmath>

#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"

namespace drawing {

namespace {
constexpr float track = 67, half_picture = 36;
}

size_slider::size_slider(drawing::brush& brush) : brush_(brush) {
    const auto add = [this](const std::string& name, engine::group& in) -> engine::image& {
        auto& made = add_item<engine::image>(name, in, dirs_def::ui + name + ".png");
        made.touchable = false;
        return made;
    };
    const auto listen = [this](engine::image& part) {
        part.touchable = true;
        part.touch = [this](const engine::touch_event& e) { return touch_track(e); };
    };
    listen(add("size_progress_back", *this));
    auto& visible = add_group("visible");
    utils::set_thumb_mask(visible, dirs_def::ui + "size_progress_mask");
    add("size_progress_fill", visible);
    add("size_progress_front", *this), listen(add("size_drag", *this));
    for (const char* name : {"size_brush_shadow", "size_brush_tint", "size_brush_add", "size_brush_front"})
        add(name, *this).y = -36;
    auto& shine = *item<engine::picture>("size_brush_add");
    shine.blend = engine::blend_mode::add, shine.alpha = 0.5f;
    update_size(0);
}

void size_slider::update_size(float x) {
    x = std::clamp(x, -track / 2, track / 2);
    item("size_drag")->x = x;
    // The bar grows by sliding along under the mask, not by being stretched.
    item("size_progress_fill")->x = x - half_picture;
    // x runs from -33.5 to 33.5: at 0 the share is 33.5 / 67 = 0.5, halfway between thinnest and
    // thickest.
    brush_.size = lerp(brush::thinnest, brush::thickest, (x + track / 2) / track);
    for (const char* name : {"size_brush_shadow", "size_brush_tint", "size_brush_add"})
        item(name)->set_scale(brush_.size / brush::thickest + 0.04f);
}

void size_slider::update_color() {
    for (const char* name : {"size_progress_fill", "size_brush_tint"}) brush_.paint.fill(*item<engine::picture>(name));
}

bool size_slider::touch_track(const engine::touch_event& e) {
    if (!is_held(e)) return true;
    if (e.phase == engine::touch_phase::began) was_heard_ = false;
    const float before = brush_.size;
    update_size(to_local({e.x, e.y}).x);
    // A tap that hardly changes the size is still heard once, when the finger lifts.
    if (std::abs(brush_.size - before) > 0.1f || (is_lifted(e) && !was_heard_)) {
        // At the left end the size can't fall any further, so being there counts as thinner.
        const bool thinner = brush_.size < before || brush_.size == brush::thinnest;
        sounds::play_full_sound(sound_, thinner ? "drawing_slider_left" : "drawing_slider_right");
        was_heard_ = true;
    }
    if (is_lifted(e)) sound_ = {};           // the next touch is heard at once
    return true;
}

}  // namespace drawing
