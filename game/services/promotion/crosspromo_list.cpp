/*
 * Turns a stored server list into games whose pictures are all on the device. init uses the stored
 * list at once if it is complete and, on its first call, may ask for a newer one. on_answer
 * filters and stores that, fetch_pictures gets what is missing, and use replaces the games and
 * tells on_ready. Until then the earlier games stay in use.
 */
#include "game/services/promotion/crosspromo_list.hpp"

#include <algorithm>
#include <sstream>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/bridge_function.hpp"
#include "game/frame/service_address.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/promotion/saved_list.hpp"

using engine::json;

namespace {

constexpr auto list_file = "crosspromo_icon.json", update_file = "crosspromo_icon_local.json";
constexpr double before_request = 5000, between_pictures = 100;  // ms
constexpr std::size_t most_games = 30;

// Only games that can be shown: with an icon, and a picture of a known size.
std::vector<crosspromo_creative> read_games(const json& list) {
    std::vector<crosspromo_creative> games;
    for (const json& entry : list.value("assets_data", json::array())) {
        crosspromo_creative game;
        if (entry.is_object()) record::read(game, entry);
        const auto& picture = game.image_landscape;
        const bool complete = !downloaded_pictures::file_of(game.icon.address()).empty() &&
                              !downloaded_pictures::file_of(picture.address()).empty() && picture.width > 0 && picture.height > 0;
        // The limit counts in the server's order, before the sort: a 31st complete game is dropped
        // even if its position would put it first.
        if (complete && games.size() < most_games) games.push_back(std::move(game));
    }
    // Stable, so games with equal positions keep the server's order.
    std::ranges::stable_sort(games, {}, &crosspromo_creative::position);
    return games;
}

std::vector<std::string> pictures_of(const std::vector<crosspromo_creative>& games) {
    std::vector<std::string> addresses;
    for (const auto& game : games) addresses.push_back(game.icon.address()), addresses.push_back(game.image_landscape.address());
    return addresses;
}

// The names come as one string parted by semicolons, "a;b" giving two; an answer that is no string
// counts as no games.
std::vector<std::string> installed_games() {
    const json told = bridge_function("Packages").call("get");
    std::istringstream names(told.is_string() ? told.get<std::string>() : "");
    std::vector<std::string> all;
    for (std::string name; std::getline(names, name, ';');) all.push_back(name);
    return all;
}

// An entry without a text app_sku is dropped too, since it can't be compared.
json without(const json& list, const std::vector<std::string>& skus) {
    json left = json::array();
    for (const json& entry : list) {
        const json sku = entry.is_object() ? entry.value("app_sku", json()) : json();
        if (sku.is_string() && std::ranges::count(skus, sku.get<std::string>()) == 0) left.push_back(entry);
    }
    return left;
}

}  // namespace

const std::string& promoted_picture::address() const { return engine::screen::high_resolution() ? image_hd : image; }

void crosspromo_list::init() {
    const bool first_time = !std::exchange(initialized_, true);
    const auto games = read_games(saved_list::read(list_file));
    // all_of is true for an empty list, so emptiness needs its own test.
    const bool complete = !games.empty() && std::ranges::all_of(pictures_of(games), downloaded_pictures::is_there);
    if (complete) use(games, first_time);
    if (!first_time) return;
    // When the server is asked, pictures wait for its answer, which may bring another list; a
    // fresh but incomplete one only has its missing pictures fetched.
    if (games.empty() || tavrin_settings.debug || !saved_list::is_fresh(update_file)) ask();
    else if (!complete) fetch_pictures();
}

void crosspromo_list::ask() {
    const std::string address = service_address("crosspromo", "/tavrin_igxp.php",
                                                {{"s", tavrin_settings.targetPlatform}, {"a", tavrin_settings.sku}});
    if (address.empty()) return;
    delay_ = engine::start_timer(*this, before_request, [this, address] {
        request_ = engine::get(*this, address, [this](const engine::answer& got) { on_answer(got); });
    });
}

void crosspromo_list::on_answer(const engine::answer& got) {
    json answer = got.error ? json() : utils::decode(got.body).value_or(json());
    // A failed or unreadable answer ends here, leaving the stored list and its date as they were,
    // so the next run asks again.
    if (!answer.is_object()) return;
    const json all = answer.value("assets_data", json());
    std::vector<std::string> known = installed_games();
    known.push_back(tavrin_settings.sku);
    answer["assets_data"] = without(all, known);
    // If the player has all the promoted games, they are offered after all, but not the running
    // game itself.
    if (answer["assets_data"].empty()) answer["assets_data"] = without(all, {tavrin_settings.sku});
    if (answer["assets_data"].empty()) return;
    // Compared after filtering, because the stored list was filtered too. An unchanged list that
    // is already in use gets a new date and no second on_ready.
    const bool is_shown = !games_.empty() && answer == saved_list::read(list_file);
    if (!is_shown) utils::saveTable(answer, list_file);
    utils::saveTable({{"last_update", engine::clock::calendar()}}, update_file);
    if (!is_shown) fetch_pictures();
}

void crosspromo_list::fetch_pictures() {
    const auto games = read_games(saved_list::read(list_file));
    // The callback holds the very games whose pictures were asked for; reading the file again
    // could give others.
    pictures_.fetch(pictures_of(games), [this, games](const downloaded_pictures::outcome& all) {
        if (all && !games.empty()) use(games, true);
    }, between_pictures);
}

void crosspromo_list::use(std::vector<crosspromo_creative> games, bool first_time) {
    // Replaced before the call, so that a listener reading games() gets the new ones.
    games_ = std::move(games);
    if (on_ready) on_ready(first_time);
}
