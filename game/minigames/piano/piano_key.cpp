/*
 * Shows a key through pictures laid over each other, which press() and raise() switch; whether up_
 * is visible is also what is_down() reads. ask() brings a hand onto the key. The hand stays until
 * press() or stop_asking() takes it away, as raise() leaves it alone.
 */
#include "game/minigames/piano/piano_key.hpp"

#include <cmath>

#include "game/minigames/piano/songs.hpp"
#include "game/ui/ui_effects.hpp"

namespace piano {

namespace {

std::string picture(const std::string& name) { return "images/minigames/musicroom/mg_piano/" + name + ".png"; }

// The names count from 1 with two digits: 8 gives "key_w_09", 9 gives "key_w_10" and 12 gives
// "key_b_01".
std::string sound_of(int number) {
    if (number >= white_keys) return "key_b_0" + std::to_string(number - white_keys + 1);
    return std::string(number < 9 ? "key_w_0" : "key_w_") + std::to_string(number + 1);
}

}  // namespace

piano_key::piano_key(int number) : sound(sound_of(number)) {
    constexpr float black_x[] = {-160, -120, -40, 0, 40, 120, 160}, black_y = -40;
    const bool is_black = number >= white_keys;
    // Colours repeat after seven white or five black keys: 0 and 7 get colour 7, 1 gets 1, and the
    // black 12 and 17 both get 1.
    const std::string colour = std::to_string(is_black ? (number - white_keys) % 5 + 1 : (number + 6) % 7 + 1);
    x = is_black ? black_x[number - white_keys] : 40.0f * float(number) - 220;
    y = is_black ? black_y : 0;
    plain_ = add<engine::image>(picture(is_black ? "piano_black_down" : "piano_white_down"));
    coloured_ = add<engine::image>(picture((is_black ? "piano_black_down_" : "piano_white_up_") + colour));
    up_ = add<engine::image>(picture(is_black ? "piano_black_up" : "piano_white_up"));
    hand_ = add<engine::image>(picture("hand"));
    hand_->y = is_black ? 20 : 50;
    hand_->alpha = 0;
    raise();
}

void piano_key::press(bool in_colour) {
    plain_->visible = !in_colour, coloured_->visible = in_colour;
    up_->visible = false;
    stop_asking();
}

void piano_key::raise() {
    plain_->visible = coloured_->visible = false;
    up_->visible = true;
}

void piano_key::ask(double ms) {
    asks_ = true;
    hand_->alpha = 0.5f;
    hand_->set_scale(0.5f);
    create_transition("hand", *hand_, {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = ms,
                                       .shape = engine::easings::in_cubic, .on_complete = [this] {
        ui_effects::bounce(*hand_, {.times = {80, 100, 80, 1000}, .scales = {1.1f, 0.95f, 1, 1}, .loop = true});
    }});
}

// The hand may still be growing or be bouncing already, so both are stopped.
void piano_key::stop_asking() {
    asks_ = false;
    cancel_transition("hand");
    ui_effects::bounce(*hand_, {.action = ui_effects::action::stop});
    hand_->alpha = 0;
}

// A margin narrows the key on each side: one 40 wide with a margin of 5 is covered from -15 to 15.
bool piano_key::covers(engine::point own, engine::point margin) const {
    return std::abs(own.x) <= up_->w / 2 - margin.x && std::abs(own.y) <= up_->h / 2 - margin.y;
}

}  // namespace piano
