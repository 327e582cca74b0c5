#include "game/items/common/at_mouth.hpp"

#include "engine/clock.hpp"
#include "engine/display/shapes.hpp"
#include "game/rooms/fall_in_front.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/mouth_of.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

namespace at_mouth {

namespace {

constexpr double move_time = 150, turn_time = 250, flight = 400;  // ms
constexpr int drops = 15;

void send(hero_item& hero, const std::string& name, engine::colour colour, point from, double delay,
          std::function<void()> arrived) {
    engine::group& mouth = mouth_of(hero.character);
    auto& drop = hero.add_item<engine::circle>(name, mouth, float(engine::random_int(20, 25)) / 10);
    const point start = mouth.to_local(from);
    drop.fill = colour;
    drop.alpha = 0;
    drop.x = start.x, drop.y = start.y;
    auto appear = [&drop] { engine::start_transition(drop, {.alpha = 1, .time = 25}); };
    hero.create_transition(name, drop,
                           {.x = 0,
                            .y = 0,
                            .x_scale = 0.8f,
                            .y_scale = 0.8f,
                            .time = flight,
                            .delay = delay,
                            .on_start = appear,
                            .on_complete = [&hero, name, arrived = std::move(arrived)] {
                                hero.destroy_item(name);
                                if (arrived) arrived();
                            }});
}

// Where the vessel must stand so that its lip meets the mouth once it is tilted.
point place_of(room_item& vessel, engine::display_object& turning, const opening& lip, float angle) {
    const float upright = std::exchange(turning.rotation, angle);
    const point meets = vessel.parent()->to_local(lip.part.to_content(lip.at));
    turning.rotation = upright;
    return {vessel.x - meets.x, vessel.y - meets.y};
}

// Whoever leaves the room or ends the game meanwhile finds it in front of him.
void remember_drinker(const room_item& vessel, const hero_item& hero) {
    room_object& room = *vessel.room_ref;
    engine::json entry = vessel.state_entry();
    const point at = room.to_local(vessel.to_content({}));
    entry["position"].update({{"parent_idx", hero.idx}, {"room_x", at.x}, {"room_y", at.y}});
    room.set_state(vessel.idx, std::move(entry));
    room.save_state();
}

}  // namespace

point of(const hero_item& hero) { return mouth_of(hero.character).to_content({}); }

void bring(room_item& vessel, hero_item& hero, engine::display_object& turning, const opening& lip, float angle,
           std::function<void()> then) {
    vessel.room_ref->drag.take_out(vessel, true);  // of a plate that was brought along
    for (auto motion : {"drop", "drop_x", "rotate", "scale", "touch_inflate"}) vessel.cancel_transition(motion);
    remember_drinker(vessel, hero);
    mouth_of(hero.character).insert_in_place(vessel);
    vessel.move_to(&hero, room_item::stay::in_passing);
    hero.busy = vessel.busy = true;
    hero.vessel = vessel;

    // He stands to the right of it; what opens to the left is turned round.
    vessel.x_scale = vessel.y_scale = 1;
    const bool opens_left = vessel.to_local(lip.part.to_content(lip.at)).x < 0;
    if (opens_left) vessel.x_scale = -1;
    const point place = place_of(vessel, turning, lip, opens_left ? -angle : angle);
    vessel.create_transition("drop", vessel, {.x = place.x, .y = place.y, .time = move_time});
    vessel.create_transition(
        "turn_over", turning,
        {.rotation = opens_left ? -angle : angle, .time = turn_time, .on_complete = std::move(then)});
    hero.character.clasp(&turning);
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
    if (hero.vessel == &vessel) hero.vessel = nullptr, hero.character.clasp(nullptr);
    vessel.room_ref->feeding.finished(hero, vessel);
    vessel.x_scale = float(hero.get_char_direction());  // as it stood
    vessel.dropping_holded_item = true;  // his hand lets it pass
    fall_in_front(vessel, hero, at);
    vessel.dropping_holded_item = false;
}

}  // namespace at_mouth
