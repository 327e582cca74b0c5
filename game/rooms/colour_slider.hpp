// A strip of colours, or of greys, with a knob that tints the thing being decorated.
#pragma once

#include "game/display/game_object.hpp"

class edit_button;

class colour_slider : public game_object {
public:
    explicit colour_slider(edit_button& button);

    void set_mode(const std::string& mode, const engine::json& saved);  // "hue" or greys; where the knob was left
    const char* kind() const override { return "colour_slider"; }

private:
    bool on_touch(const engine::touch_event& event);
    void update_size(float x);

    edit_button& button_;
};
