#include "game/minigames/drawing/size_slider.hpp"

#include <cmath>

#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"

using engine::touch_phase;

namespace drawing {

namespace {
constexpr float track = 67, half_picture = 36;
const std::string pictures = "images/ui/";
}

size_slider::size_slider(drawing::brush& brush) : brush_(brush) {
    auto& back = add_item<engine::image>("back", *this, pictures + "size_progress_back.png");
    back.touch = [this](const engine::touch_event& e) { return touch_track(e); };
    auto& visible = add_group("visible");
    utils::set_thumb_mask(visible, pictures + "size_progress_mask");
    add_item<engine::image>("fill", visible, pictures + "size_progress_fill.png");
    for (const char* name : {"size_progress_front", "size_drag"}) add_item<engine::image>(name, *this, pictures + name + ".png");
    for (const char* name : {"size_brush_shadow", "size_brush_tint", "size_brush_add", "size_brush_front"})
        add_item<engine::image>(name, *this, pictures + name + ".png").y = -36;
    for (auto& [name, part] : items) part->touchable = name == "back";
    auto& shine = *item<engine::picture>("size_brush_add");
    shine.blend = engine::blend_mode::add, shine.alpha = 0.5f;
    update_size(0);
}

void size_slider::update_size(float x) {
    x = std::clamp(x, -track / 2, track / 2);
    item("size_drag")->x = x;
    item("fill")->x = x - half_picture;
    brush_.size = lerp(brush::thinnest, brush::thickest, (x + track / 2) / track);
    for (const char* name : {"size_brush_shadow", "size_brush_tint", "size_brush_add"})
        item(name)->set_scale(brush_.size / brush::thickest + 0.04f);
}

void size_slider::update_color() {
    for (const char* name : {"fill", "size_brush_tint"}) brush_.paint.fill(*item<engine::picture>(name));
}

bool size_slider::touch_track(const engine::touch_event& e) {
    if (e.phase == touch_phase::began) engine::touch::set_focus(e.target, e.finger), was_heard_ = false;
    if (engine::touch::focus(e.finger) != e.target) return true;
    const float before = brush_.size;
    update_size(to_local({e.x, e.y}).x);
    const bool is_over = e.phase == touch_phase::ended || e.phase == touch_phase::cancelled;
    if (std::abs(brush_.size - before) > 0.1f || (is_over && !was_heard_)) {
        const bool thinner = brush_.size < before || brush_.size == brush::thinnest;
        sounds::play_full_sound(sound_, thinner ? "drawing_slider_left" : "drawing_slider_right");
        was_heard_ = true;
    }
    if (is_over) engine::touch::set_focus(nullptr, e.finger), sound_ = {};
    return true;
}

}  // namespace drawing
