#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/two_looks.hpp"

namespace classroom {

namespace {

constexpr int planets = 9;                     // the first one is the sun

// Planets that swing and sing when they are touched. While the light is on, the sun is awake and the planets wake in
// turns, the odd ones and the even ones.
class space {
public:
    explicit space(room_item& item);

private:
    void turn(bool on);
    void wake_half(int half);                  // 0: the even ones, 1: the odd ones
    void touched(const item_event& event);
    void wake(int planet, bool on) { show_if_drawn(item_, "planet_" + std::to_string(planet) + "_shine", on); }

    room_item& item_;
};

space::space(room_item& item) : item_(item) {
    item.turn = [this](bool on) { turn(on); };
    item.on_touch = [this](const item_event& event) { if (event.ended()) touched(event); };
    turn(false);
}

void space::turn(bool on) {
    item_.is_on = on;
    item_.cancel_timer("blink");
    if (!on) {
        for (int n = 0; n < planets; ++n) wake(n, false);
        item_.fade_sound(250);
        item_.sound_channel = {};              // the next one doesn't wait for its end
        return;
    }
    wake_half(0);
    if (engine::audio::playing(item_.sound_channel)) return;
    item_.hold_sound(sounds::play_sound("planets_switch_" + std::to_string(engine::random_int(1, 2)), {.loops = -1}));
}

void space::wake_half(int half) {
    for (int n = 0; n < planets; ++n) wake(n, n == 0 || n % 2 == half);
    item_.create_timer("blink", 1000, [this, half] { wake_half(1 - half); });
}

// Each has a note of its own, by the digit at the end of its name; the sun has that of the last one.
void space::touched(const item_event& event) {
    const std::string name = event.part->name;
    if (!item_.part_data(name).value("is_planet", false)) return;
    swing_towards(item_, *item_.layer(name), event.x, 5);
    const char number = name.back() == '0' ? '0' + planets - 1 : name.back();
    if (std::isdigit(number)) sounds::play_sound(std::string("planet_touch_") + number);
}

}  // namespace

void add_space_functions(room_item& sky) { sky.own<space>(sky); }

}  // namespace classroom
