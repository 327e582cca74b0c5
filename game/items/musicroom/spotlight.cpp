/*
 * Runs a lamp that, while on, swings its head from one random angle to the next and shows one
 * light at a time. Two loops keep this going: the end of each turn starts the next one, and each
 * light timer sets the following one. Both hang on the item under fixed names, by which turn stops
 * them.
 */
#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

namespace musicroom {

namespace {

constexpr int lights = 3;

// While it is on it looks here and there, and its light changes several times a second.
class spotlight {
public:
    explicit spotlight(room_item& item);

private:
    void turn(bool on, bool silent);
    void look_around();
    void change_light(bool on);

    room_item& item_;
    engine::group& head_;
    int light_ = 1;
    engine::play_id sound_;
};

spotlight::spotlight(room_item& item) : item_(item), head_(item.part<engine::group>("middle")) {
    item.turn = [this](bool on, bool silent) { turn(on, silent); };
    turn_on_tap(item);
    change_light(false);
}

void spotlight::turn(bool on, bool silent) {
    item_.is_on = on;
    // Both loops stop first, whichever way it is switched: a timer left over would light the lamp
    // again after it was put out.
    item_.cancel_timer("change_light");
    item_.cancel_transition("move");
    if (on) look_around();
    change_light(on);
    if (!silent) sounds::stop_play_sound(sound_, on ? "reflector_play" : "reflector_off");
    item_.report();
}

void spotlight::look_around() {
    // Beginning at the present angle makes the loop draw at least once, until the turn is wider
    // than 20. The power makes wide turns quicker for their size: one of 40 takes about 13.2 times
    // 30 to 45, some 400 to 600 ms.
    float angle = head_.rotation;
    while (std::abs(angle - head_.rotation) <= 20) angle = float(engine::random_int(-20, 50));
    const double time = std::pow(std::abs(angle - head_.rotation), 0.7) * engine::random_int(30, 45);
    item_.create_transition("move", head_, {.rotation = angle, .time = time, .on_complete = [this] { look_around(); }});
}

void spotlight::change_light(bool on) {
    light_ = utils::different_random(lights, light_);
    item_.part("off").visible = !on;
    for (int k = 1; k <= lights; ++k)
        for (auto part : {"on", "light"}) item_.part(part + std::to_string(k)).visible = on && k == light_;
    if (on) item_.create_timer("change_light", engine::random_int(200, 400), [this] { change_light(true); });
}

}  // namespace

void add_spotlight_functions(room_item& lamp) { lamp.own<spotlight>(lamp); }

}  // namespace musicroom
