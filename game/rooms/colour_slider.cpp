/*
 * Turns the position of a dragged knob into a colour for the edit button. Touches on the strips or
 * the knob end in on_touch, and both it and set_mode go through update_size, which limits x, moves
 * the knob and passes the colour on.
 */
#include "game/rooms/colour_slider.hpp"

#include <algorithm>

#include "engine/display/picture.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/rooms/edit_button.hpp"

namespace {
// The knob starts a tenth of the way along: -58 + 0.1 * 117 = -46.3.
constexpr float left = -58, right = 59, at_first = left + 0.1f * (right - left);
}

colour_slider::colour_slider(edit_button& button) : button_(button) {
    add_item<engine::image>("grayscale_slider", *this, dirs_def::reskin + "hue_slider_bw_shadow.png", 123.0f, 18.0f);
    add_item<engine::image>("hue_slider", *this, dirs_def::reskin + "hue_slider.png", 123.0f, 18.0f);
    add_item<engine::image>("drag", *this, dirs_def::ui + "size_drag.png", 21.0f, 21.0f).y = -0.5f;
    for (const auto& part : children()) part->touch = [this](const engine::touch_event& event) { return on_touch(event); };
}

void colour_slider::set_mode(const std::string& mode, const engine::json& saved) {
    const bool hue = mode == "hue";
    item("hue_slider")->visible = hue;
    item("grayscale_slider")->visible = !hue;
    // Each mode has its own saved place, so switching doesn't carry the knob over.
    update_size(saved.value(hue ? "color_slider_x_hue" : "color_slider_x_grayscale", at_first));
}

void colour_slider::update_size(float x) {
    x = std::clamp(x, left, right);
    item("drag")->x = x;
    // The button gets the share from 0 to 1 and the raw x as well: x = 0.5 gives 58.5 / 117 = 0.5.
    button_.set_color((x - left) / (right - left), x);
}

bool colour_slider::on_touch(const engine::touch_event& event) {
    if (!is_held(event)) return true;
    if (event.phase == engine::touch_phase::began) sounds::play_sound("button_sound");
    update_size(to_local({event.x, event.y}).x);
    return true;
}
