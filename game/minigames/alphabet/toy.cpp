/*
 * Turns touches into either a tap, which spells the name, or a carry, which ends in the `dropped`
 * callback, and animates what the game decides afterwards. fly_into() blocks further touches and
 * only fly_home() allows them again, so an accepted toy stays put. The picture moves within the
 * toy to make room for the label, while the toy itself travels.
 */
#include "game/minigames/alphabet/toy.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/ui/ui_effects.hpp"

namespace alphabet {

namespace easings = engine::easings;

toy::toy(const toy_def& def) : def(def) {
    idx = def.image;
    picture_ = add<engine::image>("images/minigames/classroom/alphabet_items/" + def.image + ".png", def.width,
                                  def.height);
    label_ = add_item<name_label>("label", *this, def.name);
}

void toy::pop_in(double delay) {
    alpha = 0;
    set_scale(1.5f);
    create_transition("show", *this, {.alpha = 1, .time = 50, .delay = delay,
                                      .on_start = [] { sounds::play_sound("toys_start_toys"); }});
    create_transition("scale", *this, {.x_scale = 1, .y_scale = 1, .time = 250, .delay = delay,
                                       .shape = easings::out_sine});
}

void toy::scale_to(float scale, double time) {
    create_transition("scale", *this, {.x_scale = scale, .y_scale = scale, .time = time});
}

void toy::sound(const char* name) { sounds::stop_play_sound(voice_, name); }

// ---- under the finger ----------------------------------------------------------------------------------------------

void toy::picked_up() {
    is_lifted_ = false;
    touched_ = engine::clock::game_ms();
    sound("toys_hold");
}

// A finger that only taps doesn't lift it.
void toy::carried(const engine::touch_event& e) {
    constexpr double tap = 250;
    // Lifts once per touch: when is_lift() says so, or when the finger has been down for 250 ms.
    if (is_lifted_ || (!is_lift(e) && engine::clock::game_ms() - touched_ < tap)) return;
    is_lifted_ = true;
    scale_to(1.2f, 150);
    label_->fade();
    make_room(0);
}

void toy::let_go(const engine::touch_event& e) {
    // A finger that rested without moving may have passed the 250 ms since the last event, so this
    // is checked once more before choosing between tap and drop.
    carried(e);
    if (is_lifted_) {
        scale_to(1, 250);
        return dropped();
    }
    go_home();                                 // it has rolled along, or was on its way
    spell();
    ui_effects::bounce(*picture_, {.times = {120, 110, 100, 90, 80}, .scales_x = {1.1f, 0.92f, 1.06f, 0.96f, 1},
                                   .scales_y = {0.9f, 1.08f, 0.94f, 1.04f, 1}});
}

// ---- on its way ----------------------------------------------------------------------------------------------------

void toy::fly_into(engine::point place, std::function<void()> arrived) {
    is_busy_ = true;
    sound("toys_place");
    create_transition("move", *this, {.x = place.x, .y = place.y, .time = 250, .on_complete = std::move(arrived)});
}

void toy::fly_home() {
    is_busy_ = false;                          // it can be caught
    sound("toys_letgo");
    go_home();
}

void toy::go_home() {
    // Farther toys take longer, but less than in proportion: 200 points take 250 ms, 400 take 350.
    const double time = 150 + std::hypot(x - home().x, y - home().y) / 2;
    create_transition("move", *this, {.numbers = {{&x, home().x}, {&y, home().y, easings::in_sine}}, .time = time});
}

// It makes room for its name, so that both stand where it stood.
double toy::spell() {
    constexpr float name_height = 18;
    // In a toy 80 tall the name's middle comes to 31, so it covers 22 to 40, down to the toy's
    // lower edge. The picture rises by 18 and its own edge meets the name at 22.
    const double time = label_->spell((def.height - name_height) / 2);
    if (time == 0) return 0;
    // Waits the 500 ms in which the first letter stands alone. It must come before the timer is
    // created, because make_room() cancels "name_gone".
    make_room(name_height, 500);
    create_timer("name_gone", time, [this] { make_room(0); });
    return time;
}

void toy::make_room(float below, double delay) {
    // An earlier spelling must not lower the picture later, when it may have been raised again.
    cancel_timer("name_gone");
    create_transition("make_room", *picture_, {.y = -below, .time = 200, .delay = delay,
                                               .shape = easings::out_sine});
}

void toy::step_onto(engine::point foot, float scale, double delay, std::function<void()> arrived) {
    label_->fade();
    make_room(0);
    // Position means the toy's middle, so it goes half its scaled height above the foot: 34 points
    // for a toy 80 tall at 0.85.
    create_transition("move", *this, {.x = foot.x, .y = foot.y - def.height * scale / 2, .x_scale = scale,
                                      .y_scale = scale, .time = 400, .delay = delay, .shape = easings::in_out_sine,
                                      .on_complete = std::move(arrived)});
}

// The name lies on the toy and then changes places with it.
void toy::stay() {
    constexpr double delay = 600, time = 250;
    constexpr float name_below = 28;           // the middle of the compartment
    // The label moves within the toy while the toy moves the other way, at the same time. With a
    // height of 80 the name goes 47 down and the toy 19 up, so the name ends 28 below the landing
    // place. `y` is read at once, so the toy must have arrived.
    const float below = def.height / 2 + 7;
    label_->show();
    create_transition("label", *label_, {.y = below, .time = time, .delay = delay, .shape = easings::out_sine});
    create_transition("move", *this, {.y = y - (below - name_below), .time = time, .delay = delay,
                                      .shape = easings::out_sine});
}

}  // namespace alphabet
