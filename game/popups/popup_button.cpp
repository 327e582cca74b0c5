/*
 * Turns touches into a press. While the finger is down the button shrinks or shows its other
 * picture; a tap that counts goes to push(), which announces the press to the host, bounces, and
 * acts only when the bounce has ended.
 */
#include "game/popups/popup_button.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/popups/lib_popups.hpp"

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
    // Only the start of a touch is refused here; push() checks again at its end.
    const bool refused = e.phase == engine::touch_phase::began && !lib_popups::is_enabled();
    if (refused || !is_held(e)) return true;
    show_held(is_pressing(e));
    if (!is_tap(e)) return true;
    // A tap that doesn't count still bounces, but does nothing.
    counts(e) ? push() : lib_popups::bounce(*this, {}, true);
    return true;
}

void popup_button::show_held(bool held) {
    // Moves repeat the same state; only a change starts a transition.
    if (std::exchange(held_, held) == held) return;
    if (auto* pressed = item("pressed")) pressed->visible = held, item("image")->visible = !held;
    if (no_touch_effect) return;
    const float scale = held ? 0.95f : 1;
    create_transition("press", *this, {.x_scale = scale, .y_scale = scale, .time = 40});
}

void popup_button::push() {
    if (!lib_popups::is_enabled()) return;
    lib_popups::popups_interface->accept(press);
    if (before_bounce) before_bounce();
    // Otherwise it would go on changing the scale during the bounce.
    cancel_transition("press");
    sounds::buttonSound();
    lib_popups::bounce(*this, [this] { lib_popups::_button_handler(press); }, true);
}
