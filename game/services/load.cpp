/*
 * Ties the function tables in services to the libraries that do the work, so that the game can
 * call them through those tables. Apart from carry_analytics and phone_notifications::record,
 * which run at once, load just assigns. Functions whose parameters fit are assigned as they are;
 * lambdas adapt the others.
 */
#include "game/services/load.hpp"

#include "game/frame/services/analytics.hpp"
#include "game/frame/services/consent.hpp"
#include "game/frame/services/crosspromo.hpp"
#include "game/frame/services/notifications.hpp"
#include "game/frame/services/remote_config.hpp"
#include "game/services/lib_cmp.hpp"
#include "game/services/lib_firebase.hpp"
#include "game/services/lib_gdpr_notice.hpp"
#include "game/services/lib_notification.hpp"
#include "game/services/lib_remote_config.hpp"
#include "game/services/lib_singular.hpp"
#include "game/services/promotion/lib_ads_tavrin.hpp"
#include "game/services/promotion/lib_crosspromo_icon.hpp"
#include "game/services/promotion/lib_crosspromo_v3.hpp"

void online::load() {
    // Each call makes a new network, which belongs to the caller.
    new_house_network = [] { return std::make_unique<lib_ads_tavrin>(); };
    services::lib_remote_config.get_config = [] {
        // Made at the first call, not at load, so it takes the app id that the settings hold by
        // then. Being static it outlives the call while the answer is awaited, and a second call
        // cancels the first one's request.
        static remote_config_request request;
        request.get_config();
    };
    services::lib_firebase.init_remote_config = lib_firebase::init_remote_config;
    services::lib_firebase.fetch_remote_config = lib_firebase::fetch_remote_config;
    services::lib_firebase.get_remote_config_value = lib_firebase::get_remote_config_value;
    services::lib_firebase.get_firebase_installation_id = lib_firebase::get_firebase_installation_id;
    services::lib_firebase.get_firebase_installation_auth_token = lib_firebase::get_firebase_installation_auth_token;
    lib_firebase::carry_analytics();
    auto& icon = services::lib_crosspromo_icon;
    // The library returns a reference and the table a pointer, which is therefore never null.
    icon.new_crosspromo_button = [] { return &lib_crosspromo_icon::new_crosspromo_button(); };
    icon.initialized = lib_crosspromo_icon::initialized;
    icon.all_data_ready = lib_crosspromo_icon::all_data_ready;
    icon.init = lib_crosspromo_icon::init;
    icon.get_games_data = lib_crosspromo_icon::get_games_data;
    icon.new_crosspromo = [](std::string_view sku) { lib_crosspromo_icon::new_crosspromo(sku, true); };
    services::lib_crosspromo_v3.new_crosspromo = lib_crosspromo_v3::new_crosspromo;
    services::lib_crosspromo_v3.new_crosspromo_button = [](bool micro) {
        return &lib_crosspromo_v3::new_crosspromo_button(micro ? more_games_button::size::micro : more_games_button::size::standard);
    };
    services::lib_singular.init = lib_singular::init;
    services::lib_singular.log_impression = lib_singular::log_impression;

    // Stands before the notification entries, so that missing plug-ins have their recorders by the
    // time the game calls one.
    phone_notifications::record();
    services::lib_notification.load = lib_notification::load;
    services::lib_notification.init = [](bool user_initiated) { lib_notification::init({.user_initiated = user_initiated}); };
    services::lib_notification.initialized = lib_notification::initialized;
    services::lib_notification.register_notifications = lib_notification::register_notifications;
    services::lib_notification.cancel_notifications = lib_notification::cancel_notifications;

    services::lib_cmp.init = [](bool display_consent, const std::function<void(const std::string&)>& callback) {
        // The callback is copied, because the answer may come after the reference passed to init
        // is gone. The caller gets just the text of "result", or an empty one if the event is no
        // object or lacks it.
        lib_cmp::init({.display_consent = display_consent, .callback = [callback](const engine::json& event) {
            callback(event.is_object() ? event.value("result", "") : "");
        }});
    };
    services::lib_cmp.is_subject_to_gdpr = lib_cmp::is_subject_to_gdpr;
    services::lib_cmp.is_consent_accepted = lib_cmp::is_consent_accepted;
    services::lib_cmp.can_display_ads = lib_cmp::can_display_ads;
    services::lib_cmp.show_gdpr_settings = lib_cmp::show_gdpr_settings;
    services::lib_gdpr_notice.load = lib_gdpr_notice::load;
}
