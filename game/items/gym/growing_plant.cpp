/*
 * Turns watered buds into fruit. Drops reported by poured_on are counted in water(); the one that
 * reaches the goal calls grow(), which hangs a hidden fruit for each bud and sets a timer for it,
 * and pop() then swaps bud for fruit. Whether a bud is there is read from its picture's
 * visibility. The resting place of a fruit comes from the data of its bud.
 */
#include "game/items/gym/growing_plant.hpp"

#include "engine/clock.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/poured_on.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_object.hpp"

namespace gym {

using engine::json;
using engine::point;

namespace {

constexpr auto sparks = "small_sparkle_particles";

std::string bud(int flower) { return "closed_" + std::to_string(flower); }

// A part that the plant does not have is skipped.
void show_part(const room_item& plant, const std::string& part, bool on) {
    if (auto* found = plant.item(part)) found->visible = on;
}

// The point of its picture by which it hangs stays in its place, whatever the size of the fruit.
void hold_by_stalk(room_item& fruit, const json& place) {
    const auto& picture = fruit.part<engine::picture>("fruit");
    // The stalk in the fruit's own coordinates: with anchor_y 0 and a centred picture 40 high at
    // 0, it lies at -20.
    const point stalk{picture.x + (place.value("anchor_x", 0.5f) - picture.anchor_x) * picture.w,
                      picture.y + (place.value("anchor_y", 0.5f) - picture.anchor_y) * picture.h};
    // Taken through the fruit's present scale and rotation, so both must be set before. The fruit
    // is then shifted by what the stalk is off.
    const point now = fruit.parent()->to_local(fruit.to_content(stalk));
    fruit.x += place.value("x", 0.0f) - now.x;
    fruit.y += place.value("y", 0.0f) - now.y;
}

}  // namespace

growing_plant::growing_plant(room_item& item) : bearing(item, count_parts(item, "closed_"), 3) {
    auto& waits = item.own<poured_on>(item, "water", [this](point ground) {
        services::lib_particles.preset(sparks, services::preset_options{
            .play = true, .continue_particles = true, .x = ground.x, .y = ground.y, .group = item_.room_ref->layer("front")});
        water();
    });
    waits.wants = [this] { return can_grow(); };
    item.on_destroy = [] { end_effect(sparks); };
}

int growing_plant::new_ones(const crop&, int free, int room_for) {
    // With several flowers at least one is left out: four free flowers and room for five give at
    // most 3, so 2 or 3 are drawn.
    const int most = std::min({free, std::max(1, flowers() - 1), room_for});
    return engine::random_int(most - 1, most);
}

bool growing_plant::has_bud(int flower) const { return item_.part(bud(flower)).visible; }

void growing_plant::show_bud(int flower) {
    show_part(item_, bud(flower), true);
    show_part(item_, "flower_" + std::to_string(flower), false);
}

void growing_plant::show_fruit(int flower) {
    const json& place = item_.part_data(bud(flower)).at("grown_pos");
    item_placement fruit;
    fruit.id = item_.properties.at("fruit_id");
    fruit.rotation = place.value("rotation", 0.0f);
    fruit.scale_x = place.value("scale_x", 1.0f);
    fruit.default_parent.layer = place.at("layer");
    hold_by_stalk(hang(flower, fruit), place);
    show_part(item_, bud(flower), false);
    show_part(item_, "flower_" + std::to_string(flower), false);
}

// ---- watered ----

void growing_plant::water() {
    constexpr int enough = 75;
    if (!can_grow()) return;
    shake();
    // The first 74 drops only shake the buds; the 75th makes them grow.
    if (++drops_ < enough) return;
    sounds::play_sound("watering_get_goal");
    grow();
    economy::earn(0.02);
}

void growing_plant::shake() {
    for (int n : now().buds) {
        const std::string name = "shake_" + std::to_string(n);
        // A bud that still shakes finishes its 120 ms, so quick drops do not restart it.
        if (item_.transitions[name].running()) continue;
        item_.create_transition(name, item_.part(bud(n)),
                                {.x = 1, .time = 120, .shape = engine::easings::continuous_loop, .relative = true});
    }
}

// One after the other, in any order.
void growing_plant::grow() {
    constexpr double apart = 150;
    sounds::play_sound("plant_grow");
    // A copy, so the shuffling does not touch the plant's own list.
    numbers buds = now().buds;
    double delay = 0;
    for (int n : utils::shuffle_array(buds)) {
        show_fruit(n);
        // show_fruit() has just hidden the bud; it is shown again until pop(), with the fruit
        // hidden and busy meanwhile.
        show_part(item_, bud(n), true);
        room_item& fruit = *fruit_at(n);
        fruit.visible = false;
        fruit.busy = true;
        // exchange hands over the old delay, so the fruit start at 0, 150, 300 ms and so on.
        item_.create_timer("fruit_" + std::to_string(n), std::exchange(delay, delay + apart), [this, n] { pop(n); });
    }
    // Saved once all the fruit hang, without waiting for the timers.
    save();
}

void growing_plant::pop(int flower) {
    // The fruit may be gone by the time its timer runs.
    if (!fruit_at(flower)) return;
    constexpr float small = 0.4f;
    room_item& fruit = *fruit_at(flower);
    const json& place = item_.part_data(bud(flower)).at("grown_pos");
    // The width set by show_fruit() is kept as the goal: a fruit with x_scale -1 grows from -0.4
    // to -1 and stays mirrored.
    const float width = fruit.x_scale;
    show_part(item_, bud(flower), false);
    fruit.visible = true;
    fruit.x_scale = small * width, fruit.y_scale = small;
    auto grown = while_alive(item_, fruit, [&fruit] { fruit.busy = false; });
    // The stalk is put back at each step, since scaling moves it. The step holds a reference to
    // the place, so the bud's data must outlive the transition.
    item_.create_transition("grow_" + std::to_string(flower), fruit,
                            {.x_scale = width, .y_scale = 1, .time = 500, .shape = engine::easings::out_bounce,
                             .on_step = [&fruit, &place] { hold_by_stalk(fruit, place); }, .on_complete = grown});
}

void add_growing_plant_functions(room_item& plant) { plant.own<growing_plant>(plant); }

}  // namespace gym
