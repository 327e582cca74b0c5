/*
 * Builds the roster from the hero definitions, lays the saved rows over it and writes it back as
 * JSON. Rows have no key: the n-th row belongs to the n-th definition, so the order of the
 * definitions and of the roster must stay as it is between runs. init asks which clothes are owned
 * or rented and which packs are there, so both must be known before it runs.
 */
#include "game/heroes/lib_inventory.hpp"

#include "engine/timers.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/heroes/def_heroes.hpp"
#include "game/rooms/clothes.hpp"

using engine::json;

namespace {

constexpr auto file = "characters_data.json";

// Clothes may be missing in a row (none worn), or be "none" (nothing was worn before the suit).
std::optional<int> piece(const json& row, const char* key) {
    const auto found = row.find(key);
    if (found == row.end()) return {};
    return found->is_number() ? found->get<int>() : 0;
}

template <class T>
void take(const json& row, const char* key, T& field) {
    // A missing key leaves the field as it was; a value of the wrong kind throws, which init
    // catches.
    if (const auto found = row.find(key); found != row.end()) field = found->get<T>();
}

// A running potion isn't read: it ends with the game.
void merge(hero_record& hero, const json& row) {
    // Read into a copy, so that a row that throws halfway leaves the hero untouched.
    hero_record read = hero;
    take(row, "sort_index", read.sort_index);
    take(row, "name", read.name);
    take(row, "current_dress", read.current_dress);
    take(row, "current_room", read.current_room);
    take(row, "price", read.price);
    take(row, "dont_show", read.dont_show);
    // Unlike the dress, a missing hat or glasses means none and not the starting piece, because
    // written() leaves out a zero.
    read.current_hat = piece(row, "current_hat").value_or(0);
    read.current_glasses = piece(row, "current_glasses").value_or(0);
    read.before_hazmat = piece(row, "before_hazmat");
    read.before_hazmat_hat = piece(row, "before_hazmat_hat");
    read.before_hazmat_glasses = piece(row, "before_hazmat_glasses");
    hero = read;
}

// What he was only trying on when the game ended, or what was lent to him, goes back to the rack.
void take_off_unpaid(hero_record& hero, const hero_record& at_first) {
    const auto& [dresses, hats, glasses] = clothes::all;
    const auto check = [](const clothes& kind, int& worn, int otherwise) {
        if (!kind.is_owned_or_rented(worn)) worn = otherwise;
    };
    check(dresses, hero.current_dress, at_first.current_dress);
    check(hats, hero.current_hat, at_first.current_hat);
    check(glasses, hero.current_glasses, at_first.current_glasses);
    // The clothes kept for after the suit are checked too, or unpaid ones would come back when he
    // takes it off.
    if (hero.before_hazmat) check(dresses, *hero.before_hazmat, at_first.current_dress);
    if (hero.before_hazmat_hat) check(hats, *hero.before_hazmat_hat, at_first.current_hat);
    if (hero.before_hazmat_glasses) check(glasses, *hero.before_hazmat_glasses, at_first.current_glasses);
}

json written(const hero_record& hero) {
    json row = {{"current_animal", hero.current_animal}, {"sort_index", hero.sort_index}, {"name", hero.name},
                {"current_dress", hero.current_dress}, {"price", hero.price}};
    if (hero.current_hat) row["current_hat"] = hero.current_hat;
    if (hero.current_glasses) row["current_glasses"] = hero.current_glasses;
    if (!hero.current_room.empty()) row["current_room"] = hero.current_room;
    if (hero.dont_show) row["dont_show"] = true;
    if (!hero.potion_effect.empty()) row["potion_effect"] = {{"name", hero.potion_effect}, {"time", hero.potion_time}};
    auto before = [&](const char* key, const std::optional<int>& id) {
        // No key at all means that nothing is remembered, "none" that he wore nothing; piece()
        // turns these back into an empty optional and 0.
        if (id) row[key] = *id ? json(*id) : json("none");
    };
    before("before_hazmat", hero.before_hazmat);
    before("before_hazmat_hat", hero.before_hazmat_hat);
    before("before_hazmat_glasses", hero.before_hazmat_glasses);
    return row;
}

}  // namespace

void lib_inventory::init() {
    auto& heroes = services::lib_inventory.array_of_characters;
    heroes.clear();
    const json rows = utils::loadTable(file);
    for (const hero_def& def : def_heroes::list()) {
        const std::size_t row = heroes.size();
        hero_record& hero = heroes.emplace_back(def.start);
        try {
            // With ten rows and twelve definitions, the last two heroes keep their starting
            // values. A missing or malformed table leaves everybody so.
            if (rows.is_array() && row < rows.size() && rows[row].is_object()) merge(hero, rows[row]);
        } catch (const json::exception&) {
            // A row with values of another kind: he is as at first.
        }
        take_off_unpaid(hero, def.start);
        if (def.pack.empty()) continue;
        // For heroes of a pack the saved values don't count: the pack decides whether he is shown,
        // the definition his order and price.
        hero.dont_show = !tavrin_settings.pack(def.pack);
        hero.sort_index = def.start.sort_index, hero.price = def.start.price;
    }
}

void lib_inventory::save_data() {
    json rows = json::array();
    for (const hero_record& hero : services::lib_inventory.array_of_characters) rows.push_back(written(hero));
    utils::saveTable(rows, file);
}

void lib_inventory::save_soon() {
    static engine::mortal module;
    static engine::timer next;
    // Further calls while the timer runs add nothing, so many changes in one step cost one save.
    if (!next.running()) next = engine::start_timer(module, 0, save_data);
}
