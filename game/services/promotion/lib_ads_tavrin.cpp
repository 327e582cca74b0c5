#include "game/services/promotion/lib_ads_tavrin.hpp"

#include <system_error>

#include "game/frame/utils.hpp"
#include "game/lib_ads/advertising_id.hpp"
#include "game/lib_ads/lib_ads_utils.hpp"
#include "game/lib_ads/waterfall.hpp"
#include "game/services/promotion/ad_server.hpp"
#include "game/services/promotion/saved_list.hpp"

using engine::json;

namespace {

constexpr auto referrer_file = "lat_ref.json";

void tell(const char* action, json more = json::object()) {
    more["provider"] = waterfall::house;
    more["action"] = action;
    engine::events::dispatch({"interstitial_event", std::move(more)});
}

std::string id_of(const ad_hook& hook) { return hook.ids.value("pid", ""); }

bool make_folder() {
    std::error_code failed;
    const auto folder = engine::files::path(engine::files::folder::documents, downloaded_pictures::folder);
    std::filesystem::create_directories(folder, failed);
    return std::filesystem::is_directory(folder, failed);
}

}  // namespace

void lib_ads_tavrin::init(const std::vector<ad_hook>& hooks) {
    std::string info = initialized_ ? "Already inititalized" : "";
    if (!initialized_) {
        initialized_ = make_folder();
        if (!initialized_) info = "Cache directory error";
        engine::events::listen(*this, "TavrinAdsEvent", [this](const engine::event& event) { on_adsRequest(event); });
        if (initialized_) check_referrer();
    }
    json told = {{"action", "initialize"}, {"provider", waterfall::house}, {"success", initialized_},
                 {"ADID", advertising_id::load_adid()}, {"AAID", ad_server::encoded_id()},
                 {"AppId", hooks.empty() ? "" : id_of(hooks.front())}};
    if (!info.empty()) told["info"] = info;
    engine::events::dispatch({"lib_ads_event", std::move(told)});
}

// Whether an ad in another of the maker's games has led here: asked until the server has answered once.
void lib_ads_tavrin::check_referrer() {
    if (saved_list::read(referrer_file).value("checked", json()) == true) return;
    engine::get(*this, ad_server::referrer_address(), [](const engine::answer& got) {
        if (ad_server::read(got).ok) utils::saveTable({{"checked", true}}, referrer_file);
    });
}

void lib_ads_tavrin::load(const ad_hook& hook) {
    if (!initialized_) return tell("preload", {{"success", false}, {"info", "not initialized"}});
    if (id_of(hook).empty()) return;
    if (!interstitial_) interstitial_ = std::make_unique<creative_loader>(id_of(hook));
    if (interstitial_->is_ready()) return tell("preload", {{"success", true}, {"info", "already loaded"}});
    interstitial_->load_creative(hook.ids.value("url_params", ""));
}

void lib_ads_tavrin::show(const ad_hook& hook) {
    if (is_ready(hook)) interstitial_->show_creative();
}

// It has no plug-in, but developers ask it the same question as one.
json lib_ads_tavrin::run(const json& function, const ad_hook& hook, std::function<void(const json&)>) {
    if (function.front() != "is_interstitial_loaded") return nullptr;
    tell("is_loaded", {{"success", is_ready(hook)}});
    return is_ready(hook);
}

void lib_ads_tavrin::on_adsRequest(const engine::event& event) {
    const std::string status = event.fields.value("status", "");
    if (status == "display_error") return;
    lib_ads_utils::log(waterfall::house, "interstitial_" + status);
    json more = {{"_event", event.fields}};
    const bool loaded = status == "loaded";
    if (!loaded && status != "noads") return tell(status.c_str(), std::move(more));
    more["success"] = loaded;
    if (!loaded) more["info"] = event.fields.value("info", "");
    tell("preload", std::move(more));
}
