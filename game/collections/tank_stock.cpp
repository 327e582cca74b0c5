/*
 * Keeps the fish of the tank in the database as one object with an entry for each place, and turns
 * it into a map and back.
 */
#include "game/collections/tank_stock.hpp"

#include "game/collections/album/def_album.hpp"
#include "game/collections/def_fish.hpp"
#include "game/frame/lib_database.hpp"

using engine::json;

namespace {
std::string key_of(int place) { return "placeholder_" + std::to_string(place); }
}  // namespace

std::map<int, int> tank_stock::load() {
    std::map<int, int> fish;
    const json saved = lib_database::get_data("aquarium", "fishies");
    // Anything saved that isn't an object gives an empty map. Places beyond the album's present
    // number are ignored.
    for (int place = 1; saved.is_object() && place <= int(album::aquarium_places().size()); ++place) {
        const json entry = saved.value(key_of(place), json());
        const json id = entry.is_object() ? entry.value("id", json()) : json();
        // An id that def_fish doesn't know is left out, so its place counts as empty.
        if (id.is_number_integer() && def_fish::find(id)) fish[place] = id;
    }
    return fish;
}

void tank_stock::save(const std::map<int, int>& fish) {
    // Built anew, so a place that `fish` lacks is empty afterwards. Fish 12 at place 3 becomes
    // "placeholder_3" with id 12 and p_id 3.
    json all = json::object();
    for (const auto& [place, id] : fish) all[key_of(place)] = {{"id", id}, {"p_id", place}};
    lib_database::set_data("aquarium", "fishies", std::move(all));
}
