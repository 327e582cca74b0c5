// A button of a popup: it gives way under the finger, bounces when it is released inside, and then does what its name
// says.
#pragma once

#include "game/display/game_object.hpp"
#include "game/popups/button_press.hpp"
#include "game/ui/meant_taps.hpp"

class popup_button : public game_object {
public:
    // Without a picture its owner draws it. `pressed_image`: shown under the finger.
    explicit popup_button(button_press press, const std::string& image = {}, float width = 0, float height = 0,
                          const std::string& pressed_image = {});

    button_press press;
    bool no_touch_effect = false;
    bool (*counts)(const engine::touch_event&) = is_meant;  // which taps do
    std::function<void()> before_bounce;  // the press is accepted

    void push();                       // as by a finger; nothing while the popups are disabled

    bool on_touch(const engine::touch_event& e);
    const char* kind() const override { return "popup_button"; }

private:
    void show_held(bool held);
    bool held_ = false;
};
