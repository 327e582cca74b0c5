#include "game/minis/load.hpp"

#include "game/frame/services.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/installers.hpp"

void minis::load() {
    services::def_minis.picture = [](int mini_id) -> std::string {
        const mini_def* mini = def_minis::find(mini_id);
        return mini ? mini->map_picture() : "";
    };
    installers("biologyroom").insert({
        {"add_incubator_functions", add_incubator_functions},
    });
}
