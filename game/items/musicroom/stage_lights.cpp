#include "engine/easing.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_item.hpp"

namespace musicroom {

namespace {

constexpr int count = 8, runner = 7;             // glows; the mode in which one after the other lights up

// Which glows pulse in each mode, by their colour, for how long, and how much later every second one begins.
constexpr struct {
    int colour;                                // 0: all
    double time, delay = 0;                    // ms
} modes[] = {{0, 1000}, {3, 1000}, {1, 1000}, {2, 1000}, {0, 1000, 1000}, {0, 3000}};

// The bulbs on both sides of the stage go through their modes for as long as they are on.
class stage_lights {
public:
    explicit stage_lights(room_item& item);

private:
    struct glow {
        std::string name;
        engine::display_object& light;
        int colour;
    };

    void turn(bool on, bool silent);
    void play(int mode);
    void run(int step);
    void fade(const glow& one, float alpha, double ms);

    room_item& item_;
    std::vector<glow> glows_;                  // down the left side, then down the right one
    engine::play_id sound_;
};

stage_lights::stage_lights(room_item& item) : item_(item) {
    for (const char* side : {"glow_l_", "glow_r_"})
        for (int k = 1; k <= count / 2; ++k) {
            const std::string name = side + std::to_string(k);
            glows_.push_back({name, item.part(name), item.part_data(name).value("color", 1)});
        }
    item.turn = [this](bool on, bool silent) { turn(on, silent); };
    turn_on_tap(item);
}

void stage_lights::turn(bool on, bool silent) {
    item_.is_on = on;
    item_.cancel_timer("next");
    if (on) play(1);
    else for (const glow& one : glows_) fade(one, 0, 500);
    if (!silent) sounds::stop_play_sound(sound_, on ? "stage_bulb_light_on" : "stage_bulb_light_off");
    item_.report();
}

void stage_lights::play(int mode) {
    for (const glow& one : glows_) item_.cancel_transition(one.name), one.light.alpha = 0;
    if (mode == runner) return run(0);
    const auto& [colour, time, delay] = modes[mode - 1];
    for (std::size_t i = 0; i < glows_.size(); ++i)
        if (colour == 0 || glows_[i].colour == colour)
            item_.create_transition(glows_[i].name, glows_[i].light,
                                    {.alpha = 1, .time = time, .delay = i % 2 ? 0 : delay,
                                     .shape = engine::easings::continuous_loop});
    item_.create_timer("next", time + delay, [this, mode] { play(mode + 1); });
}

// Lit in their order, and put out the other way.
void stage_lights::run(int step) {
    if (step == 2 * count) return play(1);
    const bool rises = step < count;
    glows_[std::size_t(rises ? step : 2 * count - 1 - step)].light.alpha = rises ? 1 : 0;
    item_.create_timer("next", 100, [this, step] { run(step + 1); });
}

void stage_lights::fade(const glow& one, float alpha, double ms) {
    item_.create_transition(one.name, one.light, {.alpha = alpha, .time = ms});
}

}  // namespace

void add_stage_lights_functions(room_item& item) { item.own<stage_lights>(item); }

}  // namespace musicroom
