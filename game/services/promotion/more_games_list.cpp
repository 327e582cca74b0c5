#include "game/services/promotion/more_games_list.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/display/saved_image.hpp"
#include "engine/stage.hpp"
#include "game/frame/record.hpp"
#include "game/frame/service_address.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/promotion/saved_list.hpp"

using engine::json;

namespace {

constexpr auto games_file = "crosspromo_v3.json", version_file = "crosspromo_v3_version_local.json",
               announced_file = "crosspromo_v3_version_remote.json";
constexpr double longest_wait = 10'000;               // ms
constexpr std::size_t longest_list = 60;

std::vector<more_game> read_more_games(const json& list) {
    std::vector<more_game> games;
    for (const json& entry : list) {
        if (games.size() == longest_list) break;
        more_game game;
        if (entry.is_object()) record::read(game, entry);
        if (!downloaded_pictures::file_of(game.icon_address()).empty()) games.push_back(std::move(game));
    }
    return games;
}

// The file names each game by its position: {"1": …, "2": …, "from_web": true}.
std::vector<more_game> cached() {
    const json kept = saved_list::read(games_file);
    json list = json::array();
    for (std::size_t i = 1; kept.contains(std::to_string(i)); ++i) list.push_back(kept.at(std::to_string(i)));
    return read_more_games(list);
}

void save(std::vector<more_game>& games) {
    json kept = {{"from_web", true}};
    for (std::size_t i = 0; i < games.size(); ++i) kept[std::to_string(i + 1)] = record::write(games[i]);
    utils::saveTable(kept, games_file);
}

bool icons_there(const std::vector<more_game>& games) {
    return std::ranges::all_of(games, [](const more_game& game) { return downloaded_pictures::is_there(game.icon_address()); });
}

bool newer_one_announced() {
    const json known = saved_list::read(version_file).value("version", json());
    const json announced = saved_list::read(announced_file).value("version", json());
    return known.is_number() && announced.is_number() && known < announced;
}

void tell_of_new_ones(bool status) { engine::events::dispatch({"new_crosspromo_apps", {{"status", status}}}); }

}  // namespace

// Windows opens its store by an address of its own.
std::string more_game::store_address() const {
    const char* const scheme = tavrin_settings.targetPlatform == "windows" ? "zune:" : "https://";
    return url_store.empty() ? "" : scheme + url_store;
}

std::string more_game::icon_address() const {
    constexpr std::string_view old_place = "/icons/", place = "/new_icons/";
    std::string address = engine::screen::high_resolution() ? url_icon_hd : url_icon;
    for (std::size_t at = 0; (at = address.find(old_place, at)) != address.npos; at += place.size())
        address.replace(at, old_place.size(), place);
    return tavrin_settings.network_mode + address;
}

more_games_list& more_games_list::shared() {
    static more_games_list only;
    return only;
}

void more_games_list::load(std::function<void()> then) {
    waiting_.push_back(std::move(then));
    patience_ = engine::start_timer(*this, longest_wait, [this] { use_resources(); });
    const auto games = cached();
    if (up_to_date() && (saved_ || icons_there(games))) fetch_icons();
    else ask();
}

void more_games_list::look_for_new_ones() {
    const auto games = cached();
    if (!up_to_date() || !icons_there(games)) ask();
    else if (std::ranges::any_of(games, &more_game::is_new)) tell_of_new_ones(true);
}

bool more_games_list::ask_for_version() {
    if (saved_list::is_fresh(announced_file, 7)) return false;
    const std::string address =
        service_address("more_games", "/cooking_games/version.php", {{"store", tavrin_settings.targetPlatform}});
    if (address.empty()) return false;
    version_request_ = engine::get(*this, address, [](const engine::answer& got) {
        const json answer = got.error ? json() : utils::decode(got.body).value_or(json());
        if (answer.is_object() && answer.contains("version"))
            utils::saveTable({{"version", answer["version"]}, {"last_update", engine::clock::calendar()}}, announced_file);
    });
    return true;
}

// Who has no list yet lacks the newest one.
bool more_games_list::newer_one_waits() {
    const bool is_asked = ask_for_version();
    if (utils::fileExists(version_file)) return !is_asked && newer_one_announced();
    look_for_new_ones();
    return true;
}

engine::picture& more_games_list::add_icon(const more_game& game, engine::group& to, engine::point size) const {
    const std::string address = game.icon_address();
    if (from_resources_) return to.add<engine::image>(folder + address.substr(address.rfind('/') + 1), size.x, size.y);
    return to.add<engine::saved_image>(downloaded_pictures::content_of(address), size.x, size.y);
}

bool more_games_list::up_to_date() const {
    return !cached().empty() && saved_list::is_fresh(version_file) && !newer_one_announced();
}

// Version 0 asks for all games, whatever has changed since.
void more_games_list::ask() {
    const auto games = cached();
    const json version = saved_list::read(version_file).value("version", json());
    const bool complete = !games.empty() && icons_there(games) && !version.is_null();
    const std::string address = service_address("more_games", "/cooking_games/list.php",
                                                {{"store", tavrin_settings.targetPlatform},
                                                 {"app", tavrin_settings.more_games_app_id},
                                                 {"version", complete ? utils::as_text(version) : "0"}});
    request_.cancel();
    if (address.empty()) return on_answer({.error = true});
    request_ = engine::get(*this, address, [this](const engine::answer& got) { on_answer(got); });
}

void more_games_list::on_answer(const engine::answer& got) {
    const json answer = got.error ? json() : utils::decode(got.body).value_or(json());
    if (answer.is_object()) {
        auto games = read_more_games(answer.value("games", json::array()));
        const auto known = cached();
        for (auto& game : games)
            game.is_new = !known.empty() && std::ranges::count(known, game.app_id, &more_game::app_id) == 0;
        if (!games.empty()) save(games), saved_ = true;
        // Only now: the server sends no list again whose version it is told.
        const json version = answer.value("version", json(0));
        utils::saveTable({{"version", version}, {"last_update", engine::clock::calendar()}}, version_file);
        if (std::ranges::any_of(games, &more_game::is_new)) tell_of_new_ones(true);
    }
    if (!waiting_.empty()) fetch_icons();
}

void more_games_list::fetch_icons() {
    const auto games = cached();
    std::vector<std::string> addresses;
    for (const auto& game : games) addresses.push_back(game.icon_address());
    icons_.fetch(addresses, [this, games](const downloaded_pictures::outcome& all) {
        if (waiting_.empty()) return;
        if (!all || games.empty()) return use_resources();
        games_ = games, from_resources_ = false;
        answer();
    });
}

void more_games_list::use_resources() {
    games_ = read_more_games(engine::files::data("data/more_games.json").at(tavrin_settings.targetPlatform));
    from_resources_ = true;
    answer();
}

void more_games_list::answer() {
    patience_.cancel();
    for (const auto& then : std::exchange(waiting_, {})) then();
}

void more_games_list::mark_as_seen() {
    for (auto& game : games_) game.is_new = false;
    if (!from_resources_) save(games_);
    tell_of_new_ones(false);
}
