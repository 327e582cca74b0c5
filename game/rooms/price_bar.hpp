// The bar that an edit button opens: arrows to step through the looks, and between them what the present one costs, or
// a tick when it is the player's. Some looks can be tinted with a slider below it.
#pragma once

#include "game/display/game_object.hpp"
#include "game/frame/hook.hpp"

class colour_slider;
class edit_button;

class price_bar : public game_object {
public:
    price_bar(edit_button& button, bool up, bool with_slider);

    void set_tick(bool chosen);            // the player's own look; `chosen`: the room has it
    void set_price(int coins);
    void set_slider(const std::string& mode, const engine::json& saved);
    void show(bool on);

    const char* kind() const override { return "price_bar"; }

private:
    engine::rectangle& add_tap_area(const std::string& name, engine::group& holder, float width,
                                    hook<void(const engine::touch_event&)> tapped);
    void add_arrow(const char* name, int direction, float y);
    void add_price(float y);
    void pop_in(engine::display_object& part, double delay, float flipped = 1);
    void go_out();                         // what pops in

    edit_button& button_;
    bool is_shown_ = false;
    engine::group* middle_;
    colour_slider* slider_ = nullptr;
};
