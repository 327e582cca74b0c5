/*
 * Hooks the minis into the game's services, defines their scene and loads the nursery.
 */
#include "game/minis/load.hpp"

#include "game/frame/services/minis.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/play_time_log.hpp"
#include "game/minis/world/minis_world.hpp"
#include "game/popups/tabs/tabbed_scene.hpp"

void minis::load() {
    services::def_minis.picture = [](int mini_id) -> std::string {
        const mini_def* mini = def_minis::find(mini_id);
        // An id that isn't in the catalogue gives an empty path.
        return mini ? mini->map_picture() : "";
    };
    services::lib_minis_log_times.load = play_time_log::load;
    tabbed_scene::define<minis_world>("scene_minis", {.kind = scene_traits::minigame});
    load_nursery();
}
