/*
 * Sends popped bubbles to the tube of their ingredient and credits the player as soon as a tube is
 * full. A tube reports through filled, pay books the ingredient, and the last tube to fill
 * triggers finished. At the end the rack passes touches and the departure on to its tubes.
 */
#include "game/minigames/ingredients_puzzle/rack.hpp"

#include "engine/scenes.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"

namespace ingredients_puzzle {

using engine::point;

rack::rack(const std::vector<int>& colors) {
    for (const char* name : {"back", "middle", "front"}) add_layer(name);
    load_def(pictures("rack_pictures"));
    auto& idle = add_group("particles");
    // Shared by the tubes and hidden, so parked particles are not drawn.
    idle.visible = false;
    for (std::size_t i = 0; i < colors.size(); ++i) {
        auto& above = layers["front"]->add<engine::group>();
        auto& made = add_item<tube>("tube_" + std::to_string(i + 1), *layers["middle"], colors[i], above, idle);
        // Both get the same place, since particles change from one to the other and keep counting
        // from the tube.
        put(above, table("tubes").at(i)), put(made, table("tubes").at(i));
        made.filled = [this](const tube& full) { pay(full); };
        tubes_.emplace_back(made);
    }
}

void rack::fill_tube(int ingredient, const std::vector<point>& bubbles) {
    // The result is used unchecked: the ingredient must be one of those the rack was built with.
    tube& its = **std::ranges::find_if(tubes_, [=](const auto& each) { return each->ingredient == ingredient; });
    for (const point place : bubbles) its.emitt_particles(place);
    if (!its.is_finished()) sounds::stop_play_sound(flow_, "token_flow", 1, 400);
}

void rack::pay(const tube& full) {
    const std::string name = def_ingredients::get(full.ingredient).database_name();
    lib_database::inc_potions_qty(name);
    ingredients_tab_.push_back(full.ingredient);
    engine::scenes::set_variable("ingredients_tab", ingredients_tab_);  // the lab's closet shows them as new
    utils::logEvent("get_ingredient", {{"ingredient_name", name}});
    // Relies on the tube having marked itself finished before it calls filled; otherwise the last
    // one would not count.
    if (std::ranges::all_of(tubes_, [](const auto& each) { return each->is_finished(); })) finished();
}

void rack::double_ingredients() {
    lib_database::in_one_write([this] {
        for (const auto& each : tubes_)
            lib_database::inc_potions_qty(def_ingredients::get(each->ingredient).database_name());
    });
    for (const auto& each : tubes_) each->call_double();
}

bool rack::collect(point finger, point to) {
    for (const auto& each : tubes_)
        if (auto* touched = each->under(finger)) return touched->end_button_ingredient(to), true;
    return false;
}

double rack::end_button_ingredients(point to) {
    double longest = 0;
    // The flights run side by side, so the longest decides: 300 and 500 ms give 500.
    for (const auto& each : tubes_) longest = std::max(longest, each->end_button_ingredient(to));
    return longest;
}

}  // namespace ingredients_puzzle
