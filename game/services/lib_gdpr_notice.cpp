#include "game/services/lib_gdpr_notice.hpp"

#include <utility>

#include "engine/requests.hpp"
#include "engine/stage.hpp"
#include "game/frame/service_address.hpp"
#include "game/frame/services.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/gdpr_notice.hpp"

namespace {

using engine::json;

constexpr auto seen_file = "gdpr_notice.json";

struct state : engine::mortal {
    engine::ref<gdpr_notice> notice;
    engine::request download;
    bool loaded = false;
};

state& module() {
    static state only;
    return only;
}

template <class... Values>
void log(const Values&... values) {
    utils::print_debug("LIB_GDPR_NOTICE", values...);
}

std::string app_name() {
    const auto& [app, sku] = std::tie(tavrin_settings.more_games_app_id, tavrin_settings.sku);
    if (!app.empty()) return app;
    const std::string last = sku.substr(sku.rfind('.') + 1);  // all of it without a full stop
    return !last.empty() ? last : !sku.empty() ? sku : "no_name";
}

// `action`: "open" or "close", which the server may want to hear of.
std::string address(const std::string& action = {}) {
    std::vector<std::pair<std::string, std::string>> query = {{"store", tavrin_settings.targetPlatform},
                                                              {"app", app_name()},
                                                              {"bid", tavrin_settings.sku},
                                                              {"fv", tavrin_settings.showAds ? "0" : "1"}};
    if (!action.empty()) query.emplace_back("action", action);
    return service_address("privacy", "/get_gdpr_config.php", query);
}

void remember_seen() { utils::saveTable({{"seen", true}}, seen_file); }

// What the server sent may be of any kind.
template <class T>
T field(const json& answer, const char* name, T otherwise) {
    const auto found = answer.find(name);
    if constexpr (std::is_same_v<T, std::string>) return found != answer.end() && found->is_string() ? found->get<T>() : otherwise;
    else return found != answer.end() && found->is_number() ? found->get<T>() : otherwise;
}

void show(const json& answer) {
    const bool pings = field(answer, "n", 0.0) > 0;
    std::string policy = field(answer, "pp", tavrin_settings.privacy_policy_url);
    if (!policy.starts_with("https://")) policy = tavrin_settings.privacy_policy_url;
    auto& made = engine::create<gdpr_notice>(gdpr_notice_params{
        .text = field<std::string>(answer, "t", ""),
        .close_time = field(answer, "ttc", 0.0),
        .y = field(answer, "y", 0.f),
        .privacy_address = policy,
        .on_shown = [pings] {
            if (!pings) return remember_seen();
            engine::get(module(), address("open"), [](const engine::answer& got) { if (!got.error) remember_seen(); });
        }});
    services::lib_ads.hide_banner();
    made.on_destroy = [pings] {
        services::lib_ads.show_banner();
        if (pings) engine::get(module(), address("close"), [](const engine::answer&) {});
    };
    module().notice = made;
}

void on_answer(const engine::answer& got) {
    if (got.error) return log("data download error!");
    const json answer = utils::decode(got.body).value_or(json());
    const std::string text = answer.is_object() ? field<std::string>(answer, "t", "") : "";
    if (text == "e") return log("Not in EU"), remember_seen();
    if (!text.empty()) show(answer);
}

}  // namespace

void lib_gdpr_notice::load() {
    if (!std::exchange(module().loaded, true)) init();
}

void lib_gdpr_notice::init() {
    destroy();
    if (utils::fileExists(seen_file)) return;
    log(address());
    module().download = engine::get(module(), address(), on_answer);
    engine::events::listen(module(), "scene", [](const engine::event& event) {
        if (event.fields["phase"] == "goto") destroy();
    });
}

void lib_gdpr_notice::destroy() {
    engine::events::forget(module(), "scene");
    module().download.cancel();
    if (module().notice) module().notice->destroy();
}
