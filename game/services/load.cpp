#include "game/services/load.hpp"

#include "game/frame/services.hpp"
#include "game/services/lib_firebase.hpp"
#include "game/services/lib_remote_config.hpp"
#include "game/services/lib_singular.hpp"
#include "game/services/promotion/lib_ads_tavrin.hpp"
#include "game/services/promotion/lib_crosspromo_icon.hpp"
#include "game/services/promotion/lib_crosspromo_v3.hpp"

void online::load() {
    new_house_network = [] { return std::make_unique<lib_ads_tavrin>(); };
    services::lib_remote_config.get_config = [] {
        static remote_config_request request;
        request.get_config();
    };
    services::lib_firebase.init_remote_config = lib_firebase::init_remote_config;
    services::lib_firebase.fetch_remote_config = lib_firebase::fetch_remote_config;
    services::lib_firebase.get_remote_config_value = lib_firebase::get_remote_config_value;
    auto& icon = services::lib_crosspromo_icon;
    icon.new_crosspromo_button = [] { return &lib_crosspromo_icon::new_crosspromo_button(); };
    icon.initialized = lib_crosspromo_icon::initialized;
    icon.all_data_ready = lib_crosspromo_icon::all_data_ready;
    icon.init = lib_crosspromo_icon::init;
    icon.get_games_data = lib_crosspromo_icon::get_games_data;
    icon.new_crosspromo = lib_crosspromo_icon::new_crosspromo;
    services::lib_crosspromo_v3.new_crosspromo = lib_crosspromo_v3::new_crosspromo;
    services::lib_crosspromo_v3.new_crosspromo_button = [](bool micro) {
        return &lib_crosspromo_v3::new_crosspromo_button(micro ? more_games_button::size::micro : more_games_button::size::standard);
    };
    services::lib_singular.init = lib_singular::init;
    services::lib_singular.log_impression = lib_singular::log_impression;
}
