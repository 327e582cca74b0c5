/*
 * Asks the server for the privacy notice, shows it as a gdpr_notice and records in a file that the
 * matter is settled, so later runs stop at that file. The path runs from init through
 * on_notice_data to show, and one state object owns the download and the scene listener. A reply
 * that fails or carries no text leaves no file, so the next run asks again. Leaving the room ends
 * download and notice alike through destroy.
 */
#include "game/services/lib_gdpr_notice.hpp"

#include <utility>

#include "engine/requests.hpp"
#include "engine/stage.hpp"
#include "game/frame/record.hpp"
#include "game/frame/service_address.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/gdpr_notice.hpp"

namespace {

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
void log_notice(const Values&... values) {
    utils::print_debug("LIB_GDPR_NOTICE", values...);
}

std::string app_name() {
    const auto& [app, sku] = std::tie(tavrin_settings.more_games_app_id, tavrin_settings.sku);
    if (!app.empty()) return app;
    // "com.maker.game" gives "game"; without a full stop npos + 1 wraps to 0 and the sku is taken
    // whole. One that ends in a full stop leaves nothing here and is sent whole, too.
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

struct server_answer {
    std::string text, policy;
    double close_time = 0, y = 0, wants_pings = 0;
    void each_field(auto visit) {
        visit("t", text), visit("pp", policy), visit("ttc", close_time), visit("y", y), visit("n", wants_pings);
    }
};

void show(const server_answer& answer) {
    const bool pings = answer.wants_pings > 0, is_web_page = answer.policy.starts_with("https://");
    auto& made = engine::create<gdpr_notice>(gdpr_notice_params{
        .text = answer.text,
        .close_time = answer.close_time,
        .y = float(answer.y),
        .privacy_address = is_web_page ? answer.policy : tavrin_settings.privacy_policy_url,
        .on_shown = [pings] {
            // Where pings are wanted the notice counts as seen only once the server has answered
            // "open"; a failed ping leaves it to be shown again in the next run.
            if (!pings) return remember_seen();
            engine::get(module(), address("open"), [](const engine::answer& got) { if (!got.error) remember_seen(); });
        }});
    services::lib_ads.hide_banner();
    // Brings back the banner hidden just above, so the two calls belong together.
    made.on_destroy = [pings] {
        services::lib_ads.show_banner();
        if (pings) engine::get(module(), address("close"), [](const engine::answer&) {});
    };
    module().notice = made;
}

void on_notice_data(const engine::answer& got) {
    if (got.error) return log_notice("data download error!");
    server_answer answer;
    if (const auto body = utils::decode(got.body); body && body->is_object()) record::read(answer, *body);
    // "e" settles the matter for good, while an empty text, as after an unreadable body, shows
    // nothing and records nothing.
    if (answer.text == "e") return log_notice("Not in EU"), remember_seen();
    if (!answer.text.empty()) show(answer);
}

}  // namespace

void lib_gdpr_notice::load() {
    if (!std::exchange(module().loaded, true)) init();
}

void lib_gdpr_notice::init() {
    // Ends an earlier download, listener and notice first, so that a repeated call starts from
    // nothing.
    destroy();
    if (utils::fileExists(seen_file)) return;
    log_notice(address());
    module().download = engine::get(module(), address(), on_notice_data);
    engine::events::listen(module(), "scene", [](const engine::event& event) {
        if (event.fields["phase"] == "goto") destroy();
    });
}

void lib_gdpr_notice::destroy() {
    engine::events::forget(module(), "scene");
    module().download.cancel();
    if (module().notice) module().notice->destroy();
}
