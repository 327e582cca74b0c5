#include "game/services/load.hpp"

#include "game/frame/services.hpp"
#include "game/services/lib_firebase.hpp"
#include "game/services/lib_remote_config.hpp"
#include "game/services/lib_singular.hpp"
#include "game/services/promotion/lib_ads_tavrin.hpp"

void online::load() {
    new_house_network = [] { return std::make_unique<lib_ads_tavrin>(); };
    services::lib_remote_config.get_config = [] {
        static remote_config_request request;
        request.get_config();
    };
    services::lib_firebase.init_remote_config = lib_firebase::init_remote_config;
    services::lib_firebase.fetch_remote_config = lib_firebase::fetch_remote_config;
    services::lib_firebase.get_remote_config_value = lib_firebase::get_remote_config_value;
    services::lib_singular.init = lib_singular::init;
    services::lib_singular.log_impression = lib_singular::log_impression;
}
