#include "game/minis/world/minis_world.hpp"

#include "engine/scenes.hpp"
#include "game/minis/world/pet_book.hpp"
#include "game/minis/world/world_map.hpp"
#include "game/popups/tabs/tabbed_scene.hpp"

minis_world::minis_world()
    : tabbed_game("minis", {{"minimap", "images/minis/map_icon.png", -50},
                            {"achievements", "images/minis/eggs_icon.png", 42}}) {
    add_page<world_map>("minimap");
    auto& book = add_page<pet_book>("achievements");
    if (const engine::json mini = engine::scenes::variable("scene_mini_id"); mini.is_number()) new_mini_ = mini;
    engine::scenes::set_variable("scene_mini_id", false);
    book.turn_to(new_mini_);
    choose("achievements");
    engine::events::listen(*this, "minis_update", [this, &book](const engine::event&) {  // from the developers' menu
        book.draw_page();
        item<world_map>("tab_minimap")->draw_minis();
    });
}

void minis_world::shown() {
    tabbed_game::shown();
    item<pet_book>("tab_achievements")->celebrate(new_mini_);
}

void minis_world::define() {
    engine::scenes::define("scene_minis", [] {
        return std::make_unique<tabbed_scene>([](engine::group& in, const engine::json&) -> tabbed_game& {
            return in.add<minis_world>();
        });
    });
}
