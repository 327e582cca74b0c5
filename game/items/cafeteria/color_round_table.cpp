/*
 * Keeps two marks of dirt on a table: set_dirty darkens one side's mark, and rub() wears away what
 * lies near a point. The alpha of each picture is the only record of how dirty that side is.
 */
#include <cmath>

#include "engine/clock.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/dining_table.hpp"
#include "game/items/common/effects.hpp"

namespace cafeteria {

namespace {
constexpr float first_meal = 0.4f, next_meal = 0.3f;
constexpr float reach = 20;                // points from the middle of a mark
}  // namespace

dining_table::dining_table(room_item& item) : marks_{{item.part("dirt_1")}, {item.part("dirt_2")}} {
    item.set_dirty = [this](std::string_view side) { soil(side == "left"); };
    item.on_destroy = [] { end_effect("finish_clean"); };
}

// Crumbs never lie the same way twice.
void dining_table::lay_out() {
    auto stretch = [] { return float(engine::random_int(80, 100)) / 100; };
    for (mark& mark : marks_) {
        mark.picture.x_scale = engine::random_int(0, 1) ? stretch() : -stretch();
        mark.picture.y_scale = stretch();
    }
}

void dining_table::soil(bool left) {
    // Only when both marks are invisible, or crumbs in plain sight would jump.
    if (marks_[0].picture.alpha <= 0 && marks_[1].picture.alpha <= 0) lay_out();
    mark& mark = marks_[left ? 0 : 1];
    // Counts from where a running fade will end, so that quick meals add up. From 0 the steps are
    // 0.4, 0.7 and 1; the first takes 400 ms, the next 300.
    const float alpha = mark.picture.alpha, before = mark.darkens.end_of(mark.picture.alpha).value_or(alpha);
    const float darker = std::clamp(before + next_meal, first_meal, 1.0f);
    mark.darkens = engine::start_transition(mark.picture, {.name = rubbed_dirt::fading, .alpha = darker,
                                                           .time = 1000 * std::abs(darker - alpha)});
}

bool dining_table::rub(engine::point at) {
    bool found = false;
    for (mark& mark : marks_) {
        // Both marks are tried, as one point may be within reach of both.
        const engine::point middle = mark.picture.to_content({});
        if (std::hypot(at.x - middle.x, at.y - middle.y) < reach && mark.dirt.rub()) found = true;
    }
    return found;
}

void add_color_round_table_functions(room_item& table) { table.own<dining_table>(table); }

}  // namespace cafeteria
