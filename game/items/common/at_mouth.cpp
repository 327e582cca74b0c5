#include "game/items/common/at_mouth.hpp"

#include "engine/clock.hpp"
#include "engine/display/shapes.hpp"
#include "game/items/common/fall_in_front.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

namespace at_mouth {

namespace {

constexpr double move_time = 150, turn_time = 250, flight = 400;  // ms
constexpr int drops = 15;

void send(hero_item& hero, const std::string& name, engine::colour colour, point from, double delay,
          std::function<void()> arrived) {
    auto& drop = hero.add_item<engine::circle>(name, hero, float(engine::random_int(20, 25)) / 10);
    drop.fill = colour;
    drop.alpha = 0;
    drop.x = from.x, drop.y = from.y;
    const point mouth = of(hero);
    auto appear = [&drop] { engine::start_transition(drop, {.alpha = 1, .time = 25}); };
    hero.create_transition(name, drop, {.x = mouth.x, .y = mouth.y, .x_scale = 0.8f, .y_scale = 0.8f,
                                        .time = flight, .delay = delay, .on_start = appear,
                                        .on_complete = [&hero, name, arrived = std::move(arrived)] {
                                            hero.destroy_item(name);
                                            if (arrived) arrived();
                                        }});
}

}  // namespace

point of(const hero_item& hero) {
    const float size = hero.character.baby_potion_mode ? 0.5f : 1;
    return {hero.character.mouth_pos.x * size, hero.character.mouth_pos.y * size};
}

void bring(room_item& vessel, hero_item& hero, engine::display_object& turning, point place, float angle,
           std::function<void()> then) {
    vessel.room_ref->drag.take_out(vessel, true);  // of a plate that was brought along
    for (auto motion : {"drop", "drop_x", "rotate", "scale", "touch_inflate"}) vessel.cancel_transition(motion);
    hero.insert_in_place(vessel);
    vessel.move_to(&hero, room_item::stay::in_passing);
    hero.busy = vessel.busy = true;
    hero.vessel = vessel;

    const point mouth = of(hero), grown_up = hero.character.mouth_pos;  // a baby's is lower
    place.x += mouth.x - grown_up.x, place.y += mouth.y - grown_up.y;
    const float side = float(hero.get_char_direction());
    vessel.x_scale = side, vessel.y_scale = 1;
    vessel.create_transition("drop", vessel, {.x = place.x, .y = place.y, .time = move_time});
    vessel.create_transition("turn_over", turning, {.rotation = side * angle, .time = turn_time,
                                                    .on_complete = std::move(then)});
}

void pour(const room_item& vessel, hero_item& hero, engine::colour colour, std::function<point(int)> from,
          std::function<void()> swallowed) {
    double delay = 0;
    for (int i = 1; i <= drops; ++i) {
        send(hero, vessel.idx + "_drop_" + std::to_string(i), colour, from(i), delay,
             i == drops ? std::move(swallowed) : nullptr);
        delay += engine::random_int(40, 60);
    }
}

void let_fall(room_item& vessel, hero_item& hero, point at) {
    if (hero.vessel == &vessel) hero.vessel = nullptr;
    vessel.room_ref->feeding.finished(hero, vessel);
    vessel.dropping_holded_item = true;  // his hand lets it pass
    fall_in_front(vessel, hero, at);
    vessel.dropping_holded_item = false;
}

}  // namespace at_mouth
