#include "game/minis/world/minis_world.hpp"

#include "engine/scenes.hpp"
#include "game/minis/world/pet_book.hpp"
#include "game/minis/world/world_map.hpp"
#include "game/popups/tabs/tabbed_scene.hpp"

minis_world::minis_world()
    : tabbed_game("minis", {{"minimap", "images/minis/map_icon.png", -50},
                            {"achievements", "images/minis/eggs_icon.png", 42}}) {
    auto& map = add_page<world_map>("minimap");
    const engine::json new_mini = engine::scenes::variable("scene_mini_id");
    engine::scenes::set_variable("scene_mini_id", false);
    auto& book = add_page<pet_book>("achievements", new_mini.is_number() ? new_mini.get<int>() : 0);
    choose("achievements");
    engine::events::listen(*this, "minis_update", [&map, &book](const engine::event&) {  // from the developers' menu
        book.redraw();
        map.redraw();
    });
}

void minis_world::shown() {
    tabbed_game::shown();
    constexpr double loading_fades = 400;  // ms
    create_timer("celebrate", loading_fades, [this] { item<pet_book>("tab_achievements")->celebrate(); });
}

void minis_world::define() {
    engine::scenes::define("scene_minis", [] {
        return std::make_unique<tabbed_scene>([](engine::group& in, const engine::json&) -> tabbed_game& {
            return in.add<minis_world>();
        });
    });
}
