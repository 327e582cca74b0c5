#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/rooms/room_item.hpp"

namespace chemistryroom {

namespace {

enum water { ice = 1, liquid, gas };

struct look {
    const char* part;
    water shown_as;
    float alpha;
};
constexpr look looks[] = {{"experiment_tank_ice", ice, 1}, {"experiment_tank_liquid", liquid, 1},
                          {"experiment_tank_gas1", gas, 0.7f}, {"experiment_tank_gas2", gas, 0.7f},
                          {"experiment_tank_gas3", gas, 0.7f}};

// Each tap makes the water warmer, from the clouds on colder again; the clouds drift for ever.
class experimental_tank {
public:
    explicit experimental_tank(room_item& item);

private:
    void set(int state, bool at_once);
    void drift(const std::string& cloud);
    void swell(const std::string& cloud);

    room_item& item_;
    int state_ = liquid, direction_ = 1;
};

experimental_tank::experimental_tank(room_item& item) : item_(item) {
    auto& tank = *item.layer("tank");
    tank.x_scale = tank.y_scale = 0.8f;
    tank.x = -5, tank.y = -10;
    for (const look& one : looks)
        if (one.shown_as == gas) drift(one.part), swell(one.part);
    item.replays["set_experimental_tank"] = replay::from([this](int state, bool at_once) { set(state, at_once); });
    item.on_touch = [this](const item_event& event) {
        if (!event.ended()) return;
        if (state_ == ice) direction_ = 1;
        if (state_ == gas) direction_ = -1;
        set(state_ + direction_, false);
        item_.remember("set_experimental_tank", state_, true);
    };
    set(liquid, true);
}

void experimental_tank::set(int state, bool at_once) {
    state_ = std::clamp<int>(state, ice, gas);
    const double time = at_once ? 0 : 250;
    for (const look& one : looks) {
        const bool shown = one.shown_as == state_;
        if (shown) item_.part(one.part).to_front();
        item_.create_transition(one.part, item_.part(one.part), {.alpha = shown ? one.alpha : 0, .time = time});
    }
    item_.part("experiment_tank_front").to_front();
    item_.create_transition("pointer", item_.part("thermometer_pointer"),
                            {.rotation = float(state_ - liquid) * 75, .time = time});
    constexpr const char* sound[] = {"ice_sound", "water_sound", "steam_sound"};
    if (!at_once) sounds::play_sound(sound[state_ - ice]);
}

void experimental_tank::drift(const std::string& name) {
    constexpr float highest = -89, lowest = -71;
    auto& cloud = item_.part(name);
    const float height = std::clamp(cloud.y + float(engine::random_int(-5, 5)), highest, lowest);
    item_.create_transition(name + "_drift", cloud, {.y = height, .time = double(engine::random_int(3000, 5000)),
                                                     .on_complete = [this, name] { drift(name); }});
}

void experimental_tank::swell(const std::string& name) {
    auto& cloud = item_.part(name);
    const float size = cloud.x_scale > 1.1f ? 1 : float(engine::random_int(110, 120)) / 100;
    item_.create_transition(name + "_swell", cloud,
                            {.x_scale = size, .y_scale = size, .time = double(engine::random_int(3000, 5000)),
                             .on_complete = [this, name] { swell(name); }});
}

}  // namespace

void add_experimental_tank_functions(room_item& tank) { tank.own<experimental_tank>(tank); }

}  // namespace chemistryroom
