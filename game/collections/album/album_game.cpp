/*
 * Builds the three tabs of the album, opens the one asked for and keeps the marks on the tab
 * buttons up to date. The marks are worked out afresh from the album's stored state at opening and
 * at each "album_event", so code that changes this state has to send one.
 */
#include "game/collections/album/album_game.hpp"

#include "engine/clock.hpp"
#include "game/collections/album/album_packets.hpp"
#include "game/collections/album/fish_tab.hpp"
#include "game/collections/album/packets_tab.hpp"
#include "game/collections/album/pages_tab.hpp"
#include "game/frame/utils/analytics.hpp"

using namespace album;

album_game::album_game(const engine::json& params)
    : tabbed_game("album", {{"packets", pictures + "packet_icon.png", -97}, {"album", pictures + "album_icon.png", 0},
                            {"fish", pictures + "fish_icon.png", 97}}) {
    add_page<packets_tab>("packets", *this);
    add_page<pages_tab>("album", *this);
    add_page<fish_tab>("fish", *this);
    // Needs the packets page added above, because it asks that page whether it is busy.
    check_tab_marks(false);
    engine::events::listen(*this, "album_event", [this](const engine::event&) { check_tab_marks(true); });
    const auto asked = params.find("tab");
    const std::string tab = asked != params.end() && asked->is_string() ? asked->get<std::string>() : "";
    // An unknown or missing name falls back to the packets.
    choose(item<tab_page>("tab_" + tab) ? tab : "packets");
}

void album_game::shown() {
    tabbed_game::shown();
    shown_time_ = engine::clock::game_ms();
}

void album_game::destroy() {
    // Logged in seconds, 42500 ms as 42.5, and not at all if the scene was never shown.
    if (shown_time_) utils::logEvent("album_time", {{"album_scene", (engine::clock::game_ms() - *shown_time_) / 1000}});
    choose("");
    tabbed_game::destroy();
}

void album_game::show_fish(int fish) {
    choose("fish");
    item<fish_tab>("tab_fish")->set_fish_scroll_pos(fish);
}

void album_game::show_page(const album_page& page) {
    choose("album");
    item<pages_tab>("tab_album")->show_page(page);
}

void album_game::check_tab_marks(bool with_trans) {
    const bool is_opening = item<packets_tab>("tab_packets")->is_busy();
    // The packets mark looks at the first kind alone, and stays off while a packet is being
    // opened.
    tabs().mark("packets", !is_opening && can_open_packet(packet_kinds().front()), with_trans);
    tabs().mark("album", has_unplaced_cards(), with_trans);
    tabs().mark("fish", has_new_fish(), with_trans);
}
