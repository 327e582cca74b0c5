#include "game/popups/popup_button.hpp"

#include "game/frame/sounds.hpp"
#include "game/popups/lib_popups.hpp"

using engine::touch_phase;

popup_button::popup_button(button_press action, const std::string& image, float width, float height,
                           const std::string& pressed_image)
    : press(std::move(action)) {
    name = press.name;
    if (!image.empty()) add_item<engine::image>("image", *this, image, width, height);
    if (!pressed_image.empty()) add_item<engine::image>("pressed", *this, pressed_image, width, height).visible = false;
    touch = [this](const engine::touch_event& e) { return on_touch(e); };
}

// A press that is cancelled or ends outside leaves the button as it was.
bool popup_button::on_touch(const engine::touch_event& e) {
    if (e.phase == touch_phase::began) {
        if (!lib_popups::is_enabled()) return true;
        engine::touch::set_focus(this, e.finger);
    } else if (engine::touch::focus(e.finger) != this) {
        return true;
    }
    const bool inside = lib_popups::is_within_bounds(*this, e);
    const bool down = e.phase == touch_phase::began || e.phase == touch_phase::moved;
    show_held(down && inside);
    if (down) return true;
    engine::touch::set_focus(nullptr, e.finger);
    if (e.phase == touch_phase::ended && inside) push();
    return true;
}

void popup_button::show_held(bool held) {
    if (std::exchange(held_, held) == held) return;
    if (auto* pressed = item("pressed")) pressed->visible = held, item("image")->visible = !held;
    if (no_touch_effect) return;
    const float scale = held ? 0.95f : 1;
    create_transition("press", *this, {.x_scale = scale, .y_scale = scale, .time = 40});
}

void popup_button::push() {
    if (!lib_popups::is_enabled()) return;
    lib_popups::popups_interface->enable(false);  // until the action has run
    if (before_bounce) before_bounce();
    cancel_transition("press");
    sounds::buttonSound();
    lib_popups::bounce(*this, [this] { lib_popups::_button_handler(press); }, true);
}
