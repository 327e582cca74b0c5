#include "game/minis/load.hpp"

#include "game/frame/services.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/minis/play_time_log.hpp"
#include "game/minis/world/minis_world.hpp"
#include "game/rooms/installers.hpp"

void minis::load() {
    services::def_minis.picture = [](int mini_id) -> std::string {
        const mini_def* mini = def_minis::find(mini_id);
        return mini ? mini->map_picture() : "";
    };
    services::lib_minis_log_times.load = play_time_log::load;
    minis_world::define();
    using namespace nursery;
    installers("biologyroom").insert({
        {"add_baby_bottle_functions", add_baby_bottle_functions},
        {"add_balloon_functions", add_balloon_functions},
        {"add_beauty1_functions", add_beauty1_functions},
        {"add_beauty5_functions", add_beauty5_functions},
        {"add_beauty6_functions", add_beauty6_functions},
        {"add_beauty_basket_functions", add_rental_box_functions},
        {"add_beauty_parfume_functions", add_beauty_parfume_functions},
        {"add_biology_cream_functions", add_biology_cream_functions},
        {"add_biology_potion_functions", add_biology_potion_functions},
        {"add_chair_mini_with_potion_functions", add_chair_mini_with_potion_functions},
        {"add_cold_pad_functions", add_cold_pad_functions},
        {"add_grooming_functions", add_grooming_functions},
        {"add_heating_pad_functions", add_heating_pad_functions},
        {"add_incubator_functions", add_incubator_functions},
        {"add_rental_box_functions", add_rental_box_functions},
        {"add_thermometer_functions", add_thermometer_functions},
        {"add_toy_bubble_functions", add_toy_bubble_functions},
        {"add_toy_functions", add_toy_functions},
        {"add_toybox_functions", add_rental_box_functions},
    });
}
