/*
 * Joins map and book in two tabs and greets a pet handed over in a scene variable. The constructor
 * picks the tab where that pet will be seen, and the greeting waits until the loading screen is
 * gone. Both steps ask for the pet's page, so they agree on the tab.
 */
#include "game/minis/world/minis_world.hpp"

#include "engine/scenes.hpp"
#include "game/minis/world/pet_book.hpp"
#include "game/minis/world/world_data.hpp"
#include "game/minis/world/world_map.hpp"
#include "game/ui/lib_loading_screen.hpp"

minis_world::minis_world()
    : tabbed_game("minis", {{"minimap", "images/minis/map_icon.png", -50},
                            {"achievements", "images/minis/eggs_icon.png", 42}}) {
    if (const engine::json mini = engine::scenes::variable("scene_mini_id"); mini.is_number()) new_mini_ = mini;
    // Cleared after reading, so that a later visit does not greet the same pet again.
    engine::scenes::set_variable("scene_mini_id", false);
    auto& map = add_page<world_map>("minimap", new_mini_);
    auto& book = add_page<pet_book>("achievements", new_mini_);
    choose(new_mini_ && !world_data::page_of(new_mini_) ? "minimap" : "achievements");
    engine::events::listen(*this, "minis_update", [&map, &book](const engine::event&) {  // from the developers' menu
        book.redraw();
        map.redraw();
    });
}

void minis_world::shown() {
    tabbed_game::shown();
    if (new_mini_) lib_loading_screen::when_gone(*this, [this] { welcome(); });
}

void minis_world::welcome() {
    if (world_data::page_of(new_mini_)) item<pet_book>("tab_achievements")->celebrate();
    else item<world_map>("tab_minimap")->welcome(new_mini_);
}
