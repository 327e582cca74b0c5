/*
 * Builds the address of the configuration request, asks for it or, when that address is empty,
 * takes an answer made on the spot, and copies the values it knows into tavrin_settings. Both
 * kinds of answer pass through on_answer, which checks error, status and success, and then through
 * parse_config, which walks the two key tables. A refused answer leaves the settings as they are
 * and ends in an "error" event; an accepted one ends in "refresh", sent after the last setting is
 * written.
 */
#include "game/services/lib_remote_config.hpp"

#include "game/frame/service_address.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/utils/numbers.hpp"
#include "game/services/config_stand_in.hpp"

namespace {

using engine::json;

struct flag_key {
    const char *setting, *name;                        // its name in the answer
    bool build_settings::*field;
};
constexpr flag_key flags[] = {
    {"rateDialog", "rd", &build_settings::rateDialog},
    {"more_tavrin_games", "mg", &build_settings::more_tavrin_games},
    {"show_crosspromo_icon", "xp", &build_settings::show_crosspromo_icon},
};

struct number_key {
    const char *setting, *name;
    std::optional<double> build_settings::*field, build_settings::*default_value;
    double otherwise;                                  // when it is neither in an answer nor set yet
};
constexpr number_key numbers[] = {
    {"exit_shop_interstitial_cnt", "es_i", &build_settings::exit_shop_interstitial_cnt,
     &build_settings::exit_shop_interstitial_cnt_default_value, 0},
    {"exit_shop_crosspromo_cnt", "es_x", &build_settings::exit_shop_crosspromo_cnt,
     &build_settings::exit_shop_crosspromo_cnt_default_value, 0},
    {"exit_shop_show_delay", "es_d", &build_settings::exit_shop_show_delay,
     &build_settings::exit_shop_show_delay_default_value, 0},
    {"exit_shop_max_per_hour", "es_ph", &build_settings::exit_shop_max_per_hour,
     &build_settings::exit_shop_max_per_hour_default_value, 99},
    {"fo_delay_notification", "fod_not", &build_settings::fo_delay_notification,
     &build_settings::fo_delay_notification_default_value, 0},
    {"fo_delay_banner", "fod_ban", &build_settings::fo_delay_banner,
     &build_settings::fo_delay_banner_default_value, 0},
    {"fo_delay_interstitial", "fod_int", &build_settings::fo_delay_interstitial,
     &build_settings::fo_delay_interstitial_default_value, 0},
};

void notify(std::string_view status, json fields) {
    fields["status"] = status;
    engine::events::dispatch({"remote_config_event", std::move(fields)});
}

void on_answer(const engine::answer& got, const std::set<std::string>& exclude_settings) {
    if (got.error) return notify("error", {{"info", got.body}});
    // A 304 is not enough by itself: its body too must decode to an object in which success is
    // present and not false.
    if (got.status != 200 && got.status != 304) return notify("error", {{"info", "bad response code: " + std::to_string(got.status)}});
    const json data = utils::decode(got.body).value_or(json());
    const bool success = data.is_object() && data.value("success", json(false)) != json(false);
    success ? lib_remote_config::parse_config(data, exclude_settings) : notify("error", {{"info", "unsuccessful config response"}});
}

}  // namespace

remote_config_request::remote_config_request() : app_id_(tavrin_settings.more_games_app_id) {}

std::string remote_config_request::get_url() const {
    // "as" becomes "1" only when session.coppa is known to be false; an unset one is sent as "0",
    // just like true.
    return service_address(mode_ == "local" ? "config_local" : "config", "/c/tavrin_rc.php",
                           {{"a", app_id_},
                            {"s", tavrin_settings.targetPlatform},
                            {"v", tavrin_settings.app_version},
                            {"vs", tavrin_settings.app_version},
                            {"b", tavrin_settings.build_time},
                            {"as", session.coppa.value_or(true) ? "0" : "1"}});
}

void remote_config_request::set_mode(std::string_view mode) {
    mode_ = tavrin_settings.debug && mode == "local" ? "local" : "remote";
}

void remote_config_request::cancel_request() { download_request_.cancel(); }

void remote_config_request::get_config() {
    // Without this an older answer could still come in later and overwrite what the newer one has
    // set.
    cancel_request();
    const std::string address = get_url();
    utils::print_debug("LIB_REMOTE_CONFIG", address);
    // exclude_settings is read when the answer comes, so names added while waiting still count.
    // With an empty address there is no wait, and the answer is handled before get_config returns.
    const auto answered = [this](const engine::answer& got) { on_answer(got, exclude_settings); };
    if (address.empty()) answered(config_stand_in::today());  // at once: what is loaded next knows the season
    else download_request_ = engine::get(*this, address, answered);
}

void lib_remote_config::parse_config(const json& data, const std::set<std::string>& exclude_settings) {
    if (!data.is_object()) return notify("error", {{"info", "parse_config: bad config data"}});
    json told = {{"response", data}};
    for (const auto& key : flags) {
        // An excluded setting is neither changed nor mentioned in the event.
        if (exclude_settings.contains(key.setting)) continue;
        bool& setting = tavrin_settings.*key.field;
        // The text "1" switches on, anything else that is given switches off, and a missing key
        // keeps the present value.
        if (const auto given = data.find(key.name); given != data.end()) setting = utils::as_text(*given) == "1";
        told[key.setting] = setting;
    }
    for (const auto& key : numbers) {
        if (exclude_settings.contains(key.setting)) continue;
        auto& setting = tavrin_settings.*key.field;
        // Take exit_shop_max_per_hour: an unreadable es_ph gives its default value, or 99 if that
        // is unset; without es_ph a present 3 stays 3, and an unset one becomes 99. So the setting
        // holds a number in each case, and reading it for the event needs no check.
        const double instead = (tavrin_settings.*key.default_value).value_or(key.otherwise);
        if (const auto given = data.find(key.name); given != data.end()) setting = utils::as_number(*given).value_or(instead);
        else if (!setting) setting = key.otherwise;
        told[key.setting] = *setting;
    }
    notify("refresh", std::move(told));
}
