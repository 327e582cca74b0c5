/*
 * Keeps one json document with the ad settings and reads single values out of it. It comes from
 * the saved file, from the data shipped with the game or from a server's answer; saved and
 * downloaded ones must pass is_valid before they are used. The readers of single values supply
 * defaults for missing keys, whereas hooks() counts on a valid document.
 */
#include "game/lib_ads/mediation_settings.hpp"

#include <algorithm>
#include <sstream>

#include "game/frame/service_address.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/utils/numbers.hpp"

using engine::json;

namespace {

constexpr auto settings_file = "lib_ads_settings.json";

// Points into the given document, so the pointer is good only while that document stays unchanged.
// Null if "s" isn't an object or holds no array for this build's store.
const json* entries(const json& document) {
    const auto stores = document.find("s");
    if (stores == document.end() || !stores->is_object()) return nullptr;
    const auto list = stores->find(tavrin_settings.targetPlatform);
    return list != stores->end() && list->is_array() ? &*list : nullptr;
}

bool is_ad_unit(const json& entry) {
    const auto has = [&](const char* key) {
        const json value = entry.value(key, json());
        return !value.is_null() && value != json(false);
    };
    // The test for an object stands first because value() throws on other types. A "pr" of 0
    // passes, since what counts is whether it can be read as a number.
    return entry.is_object() && has("p") && has("pid") && has("ty") && utils::as_number(entry.value("pr", json()));
}

bool is_valid(const json& document) {
    // Settings made for another app are refused. The comparison is between json values, so the
    // type has to match as well as the content.
    if (!document.is_object() || document.value("a", json()) != json(tavrin_settings.more_games_app_id)) return false;
    const json* const list = entries(document);
    // One bad entry spoils the whole document, while an empty list is valid and simply yields no
    // hooks.
    return list && std::ranges::all_of(*list, is_ad_unit);
}

}  // namespace

void mediation_settings::load_settings() {
    document_ = utils::loadTable(settings_file);
    // The shipped settings aren't checked here, which is why callers still ask valid().
    if (!valid()) document_ = engine::files::data("data/ads/lib_ads_settings.json");
}

bool mediation_settings::store(const std::string& answer) {
    // An answer that can't be decoded becomes null, which is_valid refuses before the file or the
    // document is touched.
    const json document = utils::decode(answer).value_or(json());
    if (!is_valid(document)) return false;
    utils::saveTable(document, settings_file);
    document_ = document;
    return true;
}

bool mediation_settings::valid() const { return is_valid(document_); }

std::vector<ad_hook> mediation_settings::hooks() const {
    // Needs valid() to hold, since entries() answers null for a document without this store's
    // list.
    const json& list = *entries(document_);
    return {list.begin(), list.end()};
}

std::set<std::string, std::less<>> mediation_settings::placements() const {
    std::set<std::string, std::less<>> names;
    const json listed = document_.value("h", json());
    if (!listed.is_string()) return names;
    std::string text = listed;
    // Spaces go before the split, inside names too, and empty names are dropped: "exit_room,
    // ,menu" gives "exit_room" and "menu".
    std::erase_if(text, [](unsigned char letter) { return std::isspace(letter); });
    std::istringstream stream(text);
    for (std::string name; std::getline(stream, name, ',');)
        if (!name.empty()) names.insert(name);
    return names;
}

double mediation_settings::min_time_between_ads() const {
    const double given = utils::as_number(document_.value("tba", json())).value_or(0);
    // Missing, unreadable, zero and negative times all become 60.
    return given > 0 ? given : 60;
}
double mediation_settings::hours_between_updates() const { return utils::as_number(document_.value("uh", json())).value_or(0); }
bool mediation_settings::is_eu() const { return utils::as_text(document_.value("eu", json())) == "1"; }

std::string mediation_settings::address() const {
    const auto& build = tavrin_settings;
    // Checked first so that front() is known to be an object. Without a valid, filled list the
    // version sent is 0; otherwise it is the "v" of the first entry, or 0 if that has none.
    const json* const list = valid() ? entries(document_) : nullptr;
    const json version = list && !list->empty() ? list->front().value("v", json(0)) : json(0);
    std::vector<std::pair<std::string, std::string>> query = {
        {"app", build.more_games_app_id},
        {"store", build.targetPlatform},
        {"version", utils::as_text(version)},
        {"app_version", build.app_version},
        {"app_version_string", build.app_version},
        {"build", build.build_time},
        {"as", session.coppa == false ? "1" : "0"},
    };
    if (build.admob_mediation || build.ironsource_mediation) query.emplace_back("med", "1");
    return service_address("ads_settings", "/ads/get_settings_v3.php", query);
}
