/*
 * Builds the tank from its JSON table and keeps it alive with timers and transitions that start
 * their own next round. Groups come first, as pictures are put into them by name; pictures come
 * before the eel holes, coral and lights, which are looked up among the items. What is missing at
 * the present season is skipped by those lookups.
 */
#include "game/collections/aquarium/tank_scenery.hpp"

#include "engine/clock.hpp"
#include "game/collections/aquarium/def_aquarium.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/rising_bubble.hpp"
#include "game/items/common/taking_turns.hpp"

using namespace engine::easings;
using engine::json;
using engine::point;
using engine::random_int;

namespace {

constexpr float above_water = -15;             // where bubbles end

engine::mask mask_of(const char* section) {
    const json& row = aquarium::table(section);
    return {.picture = aquarium::pictures + row.at("image").get<std::string>() + ".png", .y = row.at("y")};
}

float any_size(int percent_min, int percent_max) { return float(random_int(percent_min, percent_max)) / 100; }

}  // namespace

tank_scenery::tank_scenery() {
    // The mask cuts whatever is in the groups below it; "front" is a layer of its own, so its
    // pictures are not cut.
    add_layer("inside").mask = mask_of("mask");
    for (const json& name : aquarium::table("groups")) add_group(name.get<std::string>(), "inside");
    add_layer("front");
    add_pictures();
    add_eel_holes();
    next_ground_bubbles();
    if (item("coral") && item("coral_shadow")) squash_coral();
    if (item("tree")) take_turns(*this, "tree_lights_2", "tree_lights_1", {1, 750, 500});
    if (item("lights")) take_turns(*this, "lights_add_2", "lights_add_1", {0.5f, 1000, 700});
}

void tank_scenery::add_pictures() {
    for (const auto& rows : {aquarium::scenery(), aquarium::front()})
        for (const json& row : rows) {
            image_def def = row;
            def.image = aquarium::pictures + def.image;
            // The row's group must be one of the layers made in the constructor, as the pointer is
            // followed at once.
            items[row.at("name")] = add_image(def, *layer(def.group.idx));
        }
    for (const auto& [name, amount] : aquarium::table("sway").items()) {
        auto* plant = item<engine::picture>(name);
        if (!plant) continue;                    // not at this time of the year
        plant->effect = engine::effect("filter.custom.flag_shader");
        plant->effect.set("amount", amount.get<float>());
        plant->effect.set("intensity", 4);
        plant->effect.set("speed", 2);
    }
}

// Each hole is the origin of its group, so that an eel stands in it.
void tank_scenery::add_eel_holes() {
    for (const char* name : aquarium::eel_holes) {
        auto* hole = item(name);
        if (!hole) continue;
        auto& place = *hole->parent();
        // A hole at (120, 300) moves its group there and itself to (0, 0), so it stays in place on
        // the screen. The group's former position is replaced, not added to.
        place.x = std::exchange(hole->x, 0.0f), place.y = std::exchange(hole->y, 0.0f);
        place.mask = mask_of("hole_mask");
    }
}

void tank_scenery::add_bubble_at(engine::group& in, point from, double delay, int percent_min, int percent_max) {
    // The time grows with the depth, for an even pace of 30 to 40 points a second: from y = 285
    // the way is 300 points and takes 7.5 to 10 seconds.
    add_bubble(in, {.from = from, .top = above_water, .time = 1000 * (from.y - above_water) / random_int(30, 40),
                    .delay = delay, .size = any_size(percent_min, percent_max)});
}

void tank_scenery::next_ground_bubbles() {
    create_timer("ground_bubbles", 100 * random_int(30, 50), [this] {
        const json& spots = aquarium::table("bubble_spots");
        // The spot is counted from 1 and differs from the last one, so the same place does not
        // bubble twice running.
        last_spot_ = utils::different_random(int(spots.size()), last_spot_);
        const json& spot = spots[std::size_t(last_spot_ - 1)];
        const int count = random_int(1, 3);
        for (int i = 0; i < count; ++i)
            add_bubble(*layer(spot.at("group").get<std::string>()),
                       {.from = {spot.at("x"), spot.at("y")}, .top = above_water, .time = 100.0 * random_int(25, 35),
                        .delay = 200.0 * i + random_int(0, 50), .size = any_size(75, 100)});
        next_ground_bubbles();
    });
}

// One round: press down, spring back, start again. Coral and shadow share delay and time and so
// move as one, but only the coral's end calls the next round, or the rounds would double.
void tank_scenery::squash_coral() {
    const double delay = random_int(4000, 6000), time = random_int(4000, 6000);
    const auto squash = [&](const char* name, std::function<void()> then) {
        auto& part = *item(name);
        // Runs long after this method has returned, so it copies what it needs instead of
        // referring to the locals.
        auto spring_back = [this, name, &part, then = std::move(then)] {
            create_transition(name, part, {.x_scale = 1, .y_scale = 1, .time = 2000, .shape = out_elastic,
                                           .on_complete = then});
        };
        create_transition(name, part, {.x_scale = 1.1f, .y_scale = 0.9f, .time = time, .delay = delay,
                                       .shape = out_sine, .on_complete = std::move(spring_back)});
    };
    squash("coral_shadow", {});
    squash("coral", [this] { squash_coral(); });
    // Just after the spring back begins: with a delay of 5000 and a time of 4000 it puffs at 9100
    // ms, and the next round is set up at 11000 ms.
    create_timer("puff", delay + time + 100, [this] { puff(); });
}

void tank_scenery::puff() {
    const auto& coral = *item("coral");
    // A copy, as shuffling and cutting must leave the table whole; fewer spots than drawn are all
    // used.
    std::vector<json> spots = aquarium::table("coral_bubble_spots");
    utils::shuffle_array(spots).resize(std::min(spots.size(), std::size_t(random_int(2, 4))));
    for (const json& spot : spots) {
        // The spot's height follows the coral's present scale: -40 at 0.9 is -36, and 2 more above
        // that.
        const point from{coral.x + spot[0].get<float>(), coral.y + spot[1].get<float>() * coral.y_scale - 2};
        const int delay = 100 * random_int(1, 3), count = random_int(1, 3);
        for (int i = 0; i < count; ++i) add_bubble_at(*coral.parent(), from, delay + 150 * i);
    }
}
