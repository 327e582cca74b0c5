/*
 * Keeps the album's state in the database: the status of each piece, spare cards, bought fish and
 * fish not yet looked at. Nothing is cached here; each question reads the stored data again, and
 * changes copy a record, alter it and write it back whole. Cards enter through `add_cards`,
 * `place_piece` sticks them in, and the piece that fills a page brings its fish.
 */
#include "game/collections/album/album_model.hpp"

#include <algorithm>

#include "engine/scenes.hpp"
#include "game/collections/def_fish.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/rooms/def_shop_items.hpp"

namespace album {

using engine::json;

namespace {

constexpr auto category = "album";

// A record that is missing or has another type reads as an empty object, so callers can index it
// straight away.
json record(const char* key) {
    json found = lib_database::get_data(category, key);
    return found.is_object() ? found : json::object();
}

void set_status(const album_piece& piece, piece_status status) {
    json all = record("pieces");
    // Missing levels are created on the way. The enum's number is what gets stored, and
    // `get_piece_status` reads 1 as a card and 2 as placed, so these numbers must not change.
    all[std::to_string(piece.c_id)][std::to_string(piece.p_id)][std::to_string(piece.t_id)]["s"] = int(status);
    lib_database::set_data(category, "pieces", std::move(all));
}

void add_new_fish(int fish) {
    json all = record("new_fish");
    all[std::to_string(fish)] = 1;
    lib_database::set_data(category, "new_fish", std::move(all));
    lib_database::set_data(category, "latest_fish", fish);
}

// Never goes below zero: spending 5 of 3 leaves 0.
void set_duplicates(int count) { lib_database::set_data(category, "duplicates", std::max(count, 0)); }

}  // namespace

int get_piece_num(const album_piece& piece) {
    // Numbers run from 1 without gaps through the pieces of a page, then its character's pages,
    // then the characters: piece 3 of the first character's second page is `pieces` + 3.
    // `get_piece_by_num` is the exact reverse.
    return (piece.c_id - 1) * pages * pieces + (piece.p_id - 1) * pieces + piece.t_id;
}

album_piece get_piece_by_num(int num) {
    const int before = num - 1;
    return {{before / (pages * pieces) + 1, before % (pages * pieces) / pieces + 1}, before % pieces + 1};
}

std::vector<album_page> all_pages() {
    std::vector<album_page> all;
    for (int c_id = 1; c_id <= characters; ++c_id)
        for (int p_id = 1; p_id <= pages; ++p_id) all.push_back({c_id, p_id});
    return all;
}

piece_status get_piece_status(const album_piece& piece) {
    // The path must match the category and the nesting that `set_status` writes. Anything but 1 or
    // 2 there, or nothing, means the piece isn't owned.
    const json::json_pointer path("/album/pieces/" + std::to_string(piece.c_id) + "/" + std::to_string(piece.p_id) +
                                  "/" + std::to_string(piece.t_id) + "/s");
    const json& data = lib_database::data();
    const json found = data.contains(path) ? data.at(path) : json();
    return found == 2 ? piece_status::placed : found == 1 ? piece_status::card : piece_status::none;
}

std::vector<int> get_page_pieces(const album_page& page, piece_status status) {
    std::vector<int> found;
    for (int t_id = 1; t_id <= pieces; ++t_id)
        if (get_piece_status({page, t_id}) == status) found.push_back(t_id);
    return found;
}

bool is_page_full(const album_page& page, piece_status least) {
    for (int t_id = 1; t_id <= pieces; ++t_id)
        if (get_piece_status({page, t_id}) < least) return false;
    return true;
}

int count_full_pages() {
    return int(std::ranges::count_if(all_pages(), [](const album_page& page) { return is_page_full(page); }));
}

bool is_album_finished() { return count_full_pages() == characters * pages; }

bool has_unplaced_cards() {
    return std::ranges::any_of(all_pages(), [](const album_page& page) {
        return !get_page_pieces(page, piece_status::card).empty();
    });
}

std::vector<packet_card> add_cards(const std::vector<album_piece>& pieces) {
    std::vector<packet_card> cards;
    lib_database::in_one_write([&] {
        for (const auto& piece : pieces) {
            // The status is read after the earlier pieces were stored, so two of the same in one
            // packet give one card and one duplicate. This needs writes to be visible to reads
            // inside `in_one_write`.
            cards.push_back({piece, get_piece_status(piece) != piece_status::none});
            if (cards.back().is_duplicate) set_duplicates(album_duplicates() + 1);
            else set_status(piece, piece_status::card);
        }
    });
    return cards;
}

int album_duplicates() {
    const json count = lib_database::get_data(category, "duplicates");
    return count.is_number() ? count.get<int>() : 0;
}

void spend_duplicates(int count) { set_duplicates(album_duplicates() - count); }

bool place_piece(const album_piece& piece) {
    const int fish = get_page_fish(piece);
    // Must be asked before the piece is placed: a full page alone makes its fish owned, so
    // afterwards the answer would be yes and the fish would never be marked as new.
    const bool had_fish = is_fish_owned(fish);
    bool finished = false;
    lib_database::in_one_write([&] {
        set_status(piece, piece_status::placed);
        finished = is_page_full(piece, piece_status::placed);
        if (finished && !had_fish) add_new_fish(fish);
    });
    // Tells that the page is full, also when its fish had been bought before.
    return finished;
}

// The first fish is free.
int get_page_fish(const album_page& page) { return (page.c_id - 1) * pages + page.p_id + 1; }

album_page get_fish_page(int fish) { return {(fish - 2) / pages + 1, (fish - 2) % pages + 1}; }

bool is_fish_owned(int fish) {
    const auto* def = def_fish::find(fish);
    if (!def) return false;
    // The free fish is settled first, as it has no page to look up. A fish earned by a full page
    // is not saved as owned; that follows from its pieces.
    return def->is_free || lib_database::is_item_owned(category, "fish", fish) ||
           is_page_full(get_fish_page(fish), piece_status::placed) ||
           (tavrin_settings.debug && engine::scenes::variable("debug_fish_owned") == true);
}

bool buy_fish(int fish) {
    const auto* item = def_shop_items::fish(fish);
    if (!item || is_fish_owned(fish)) return false;
    // The fish is recorded inside the purchase's callback, so ownership and the mark as new go
    // with the payment.
    return economy::buy("fish", item->price, std::to_string(fish) + " " + item->name, [&] {
        lib_database::save_owned_item(category, "fish", fish);
        add_new_fish(fish);
    });
}

bool is_new_fish(int fish) { return record("new_fish").value(std::to_string(fish), json()) == 1; }

bool has_new_fish() {
    return std::ranges::any_of(record("new_fish"), [](const json& mark) { return mark == 1; });
}

int newest_fish() {
    const json latest = lib_database::get_data(category, "latest_fish");
    // `latest_fish` stays stored after the fish has been looked at, hence the second test. With 3
    // and 7 new and 7 the latest, the answer is 7, and once 7 is seen it is 3. 0 means none is
    // new.
    if (latest.is_number_integer() && is_new_fish(latest)) return latest;
    for (int fish = 1; fish <= int(def_fish::list().size()); ++fish)
        if (is_new_fish(fish)) return fish;
    return 0;
}

void remove_from_new_fish(int fish) {
    json all = record("new_fish");
    // Writes nothing if the fish wasn't marked.
    if (all.erase(std::to_string(fish)) > 0) lib_database::set_data(category, "new_fish", std::move(all));
}

// An open `album_game` listens for this event and rechecks its marks; it doesn't look at the
// action.
void refresh_tab_marks() { engine::events::dispatch({"album_event", {{"action", "recheck"}}}); }

}  // namespace album
