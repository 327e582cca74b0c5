/*
 * Decides when a packet may be opened, takes its price and picks its cards. `open_packet` doesn't
 * ask `can_open_packet` again: it pays and has `add_cards` store what `get_new_packet_cards` drew.
 * The free packet's wait is saved as the moment it began, so shortening it or starting it anew
 * just moves that moment.
 */
#include "game/collections/album/album_packets.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/frame/utils/helpers.hpp"

namespace album {

namespace {

void set_packet_time(std::int64_t seconds) { lib_database::set_data("album", "last_time", seconds); }

// When the present wait began; a game without one has its packet at once. After the clock was set back it begins anew.
std::int64_t packet_time() {
    const auto now = engine::clock::calendar();
    const auto last = lib_database::get_data("album", "last_time");
    // Not saved: the start lies one whole wait back, so `packet_due_in` gives 0 until a start is
    // written.
    if (!last.is_number()) return now - def_constants.album_free_packet_time;
    if (last > now) set_packet_time(now);
    return std::min(last.get<std::int64_t>(), now);
}

// Moves so many chance pieces from one list to the other, or all that there are.
void draw(int count, std::vector<album_piece>& from, std::vector<album_piece>& to) {
    for (; count > 0 && !from.empty(); --count) {
        const auto drawn = from.begin() + engine::random_int(0, int(from.size()) - 1);
        // A drawn piece leaves its list, so one list can't give it twice.
        to.push_back(*drawn);
        from.erase(drawn);
    }
}

}  // namespace

std::int64_t packet_due_in() {
    // A start 100 seconds ago and a wait of 300 give 200; a start further back than the wait gives
    // 0, not less.
    return std::max<std::int64_t>(packet_time() + def_constants.album_free_packet_time - engine::clock::calendar(), 0);
}

void shorten_packet_time(int seconds) {
    lib_database::in_one_write([&] { set_packet_time(packet_time() - seconds); });
}

std::string what_waits() {
    // With a wait of 100 and a first one of 10, the start becomes now - 100 + 10, so 10 seconds
    // remain. This must come before `packet_due_in` is asked, which would otherwise give 0.
    if (!lib_database::get_data("album", "last_time").is_number())  // a new player's first packet comes soon
        set_packet_time(packet_time() + def_constants.album_first_free_packet_time);
    if (is_album_finished()) return "";
    if (packet_due_in() == 0) return "new packet";
    return has_unplaced_cards() ? "unplaced tiles" : has_new_fish() ? "new fish" : "";
}

bool can_open_packet(const packet_kind& kind) {
    if (is_album_finished()) return false;
    if (kind.name == "packet_time") return packet_due_in() == 0;
    if (kind.name == "packet_coin") return lib_database::coins() >= def_constants.album_packet_price;
    return album_duplicates() >= def_constants.album_duplicates_needed;
}

std::vector<packet_card> open_packet(const packet_kind& kind) {
    std::vector<packet_card> cards;
    const auto fill = [&] { cards = add_cards(get_new_packet_cards(kind.cards)); };
    const auto log = [](const char* paid_with) {
        utils::logEvent("album_packet_opened", {{"packet_kind", paid_with}});
    };
    if (kind.name == "packet_coin") {
        // The cards are added in the purchase's callback; if that doesn't run, the returned list
        // stays empty.
        economy::buy("coins", def_constants.album_packet_price, "Album packet", [&] { fill(), log("coins"); });
    } else if (kind.name == "packet_time") {
        // The next wait counts from the opening, so time that passed after the packet was due
        // isn't credited.
        lib_database::in_one_write([&] { set_packet_time(engine::clock::calendar()), fill(); });
        log("free");
    } else {
        lib_database::in_one_write([&] { spend_duplicates(def_constants.album_duplicates_needed), fill(); });
        log("duplicates");
    }
    return cards;
}

std::vector<album_piece> get_new_packet_cards(int count) {
    std::vector<album_piece> all, owned, wanted;  // wanted: what the fullest of the unfinished pages lack
    std::size_t most = 0;
    for (const auto& page : all_pages()) {
        const auto missing = get_page_pieces(page, piece_status::none);
        const std::size_t has = pieces - missing.size();
        // Pages with 2, 5 and 5 owned pieces raise `most` to 2, then 5, and `wanted` ends with
        // what both fives lack. A full page never counts, so `most` stays below `pieces`.
        if (has > most && has < pieces) most = has, wanted.clear();
        if (has == most)
            for (const int t_id : missing) wanted.push_back({page, t_id});
        for (int t_id = 1; t_id <= pieces; ++t_id) {
            all.push_back({page, t_id});
            if (std::ranges::find(missing, t_id) == missing.end()) owned.push_back({page, t_id});
        }
    }
    const bool beginner = count_full_pages() == 0;
    std::vector<album_piece> cards;
    draw(std::min(beginner ? 2 : 1, count), wanted, cards);
    draw(std::min(beginner ? 0 : 1, count - int(cards.size())), owned, cards);
    // Makes up whatever the first two draws left open. `all` still contains what they took, so a
    // packet can hold the same piece twice.
    draw(count - int(cards.size()), all, cards);
    return utils::shuffle_array(cards);
}

}  // namespace album
