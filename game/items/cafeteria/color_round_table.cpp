#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/dining_table.hpp"
#include "game/items/common/effects.hpp"

namespace cafeteria {

namespace {
constexpr float first_meal = 0.4f, next_meal = 0.3f;
constexpr float reach = 20;                // points from the middle of a mark
constexpr float nearly_gone = 0.3f;        // alpha from which it fades on by itself
constexpr double rubbing_pause = 100;      // ms without a stroke
}  // namespace

dining_table::dining_table(room_item& item)
    : item_(item), marks_{{&item.part("dirt_1"), "dirt_1"}, {&item.part("dirt_2"), "dirt_2"}} {
    item.set_dirty = [this](std::string_view side) { soil(side == "left"); };
    item.on_destroy = [] { end_effect("finish_clean"); };
}

// Crumbs never lie the same way twice.
void dining_table::lay_out() {
    auto stretch = [] { return float(engine::random_int(80, 100)) / 100; };
    for (mark& dirt : marks_) {
        dirt.picture->x_scale = engine::random_int(0, 1) ? stretch() : -stretch();
        dirt.picture->y_scale = stretch();
        dirt.level = 0;
    }
}

void dining_table::soil(bool left) {
    if (marks_[0].picture->alpha <= 0 && marks_[1].picture->alpha <= 0) lay_out();
    mark& dirt = marks_[left ? 0 : 1];
    dirt.fades = false;
    dirt.level = std::clamp(dirt.level + next_meal, first_meal, 1.0f);
    item_.create_transition(dirt.motion, *dirt.picture,
                            {.alpha = dirt.level, .time = 1000 * std::abs(dirt.level - dirt.picture->alpha)});
}

bool dining_table::rub(engine::point at) {
    bool found = false;
    for (mark& dirt : marks_) {
        const engine::point middle = dirt.picture->to_content({});
        if (std::hypot(at.x - middle.x, at.y - middle.y) >= reach || dirt.picture->alpha <= nearly_gone) continue;
        found = true;
        if (!dirt.fades) fade(dirt);
        dirt.level = dirt.picture->alpha;
        item_.create_timer(dirt.motion, rubbing_pause, [this, &dirt] { rest(dirt); });
    }
    return found;
}

void dining_table::fade(mark& dirt) {
    dirt.fades = true;
    item_.create_transition(dirt.motion, *dirt.picture,
                            {.alpha = 0, .time = 750 * dirt.picture->alpha, .shape = engine::easings::in_sine,
                             .on_complete = [this, &dirt] {
                                 dirt.fades = false;
                                 dirt.level = 0;
                                 play_effect("finish_clean", item_, {dirt.picture->x, dirt.picture->y});
                                 sounds::play_sound("kitchen_get_goal");
                                 economy::earn(0.01);
                             }});
}

void dining_table::rest(mark& dirt) {
    if (!dirt.fades || dirt.picture->alpha <= nearly_gone) return;
    dirt.fades = false;
    item_.cancel_transition(dirt.motion);
}

void add_color_round_table_functions(room_item& table) { table.own<dining_table>(table); }

}  // namespace cafeteria
