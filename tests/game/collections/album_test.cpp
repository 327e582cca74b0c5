// The sticker album as a child plays it, and what of it is on the disk at every moment.
#include "engine/stage.hpp"
#include "game/collections/album/album_packets.hpp"
#include "game/collections/load.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/particles/load.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/copying_child.hpp"
#include "tests/game/playing.hpp"

using namespace album;
using engine::json;

namespace {

class the_album : public playing {
protected:
    the_album() {
        lib_popups::load();
        particles::load();
        collections::load();
        enter("scene_hall");
        // Two packets at ten coins are within reach; tests below that compare coins with 20 or 10
        // rest on this.
        lib_database::set_stats_data("coins", 20);
    }
    ~the_album() override { EXPECT_TRUE(errors.empty()) << errors.front(); }

    // A piece has to be there as a card before it can be placed, hence add_cards() first. Both
    // ends of the range are included: 1 to 8 leaves one of the nine open.
    static void own(const album_page& page, int from, int to, piece_status status) {
        for (int t_id = from; t_id <= to; ++t_id) {
            add_cards({{page, t_id}});
            if (status == piece_status::placed) place_piece({page, t_id});
        }
    }
    // Reads the save file and not the database in memory, which is how the tests tell what has
    // been written. A missing path gives null.
    static json stored(const char* place) { return save_file::read().value(json::json_pointer(place), json()); }
    static int stored_cards() {
        int count = 0;
        // The pieces lie by character and page, and the size of a page is the number of its
        // entries. Null has no elements, so an empty album counts as 0.
        for (const auto& character : stored("/album/pieces"))
            for (const auto& page : character) count += int(page.size());
        const json duplicates = stored("/album/duplicates");
        return count + (duplicates.is_number() ? duplicates.get<int>() : 0);
    }

    // What is on the screen, by its name.
    static engine::display_object* find(std::string_view name, engine::display_object& in = engine::stage()) {
        // A hidden parent hides its whole branch. The search goes depth first: a game object is
        // asked for its named items, then the parts are searched, and null means that nothing
        // shown has the name.
        if (!in.visible || in.alpha == 0) return nullptr;
        if (auto* object = dynamic_cast<game_object*>(&in))
            if (auto* found = object->item(name); found && found->shown()) return found;
        engine::display_object* found = nullptr;
        in.each_part([&](engine::display_object& part) { if (!found) found = find(name, part); });
        return found;
    }
    static engine::point place(std::string_view name) {
        auto* found = find(name);
        EXPECT_TRUE(found) << name;
        // A missing name fails the test but doesn't end it: the tap that follows goes to the
        // origin.
        return found ? found->content_bounds().centre() : engine::point{};
    }
    void open(const std::string& tab) {
        enter("scene_album");
        if (tab != "packets") tap(place("button_" + tab)), run(2500);
    }
};

TEST_F(the_album, numbers_its_pieces_and_fish_page_by_page) {
    // Nine pieces a page and three pages a character: piece 9 of page 3 of character 9 is 26 * 9 +
    // 9 = 243. The fish of a page is its index from 0 plus 2, so that page leads to 28; fish 1
    // belongs to no page.
    constexpr struct { int c_id, p_id, t_id, num, fish; } rows[] = {
        {1, 1, 1, 1, 2}, {1, 3, 9, 27, 4}, {2, 1, 1, 28, 5}, {9, 3, 9, 243, 28}};
    for (const auto& [c_id, p_id, t_id, num, fish] : rows) {
        const album_piece piece{{c_id, p_id}, t_id};
        EXPECT_EQ(get_piece_num(piece), num);
        EXPECT_EQ(get_piece_by_num(num), piece);
        EXPECT_EQ(get_page_fish(piece), fish);
        EXPECT_EQ(get_fish_page(fish), static_cast<const album_page&>(piece));
    }
}

TEST_F(the_album, calls_the_player_when_something_waits) {
    // Without a time of the last packet, the first and not the usual wait applies.
    lib_database::set_data("album", "last_time", json());
    EXPECT_EQ(what_waits(), "");
    EXPECT_EQ(packet_due_in(), def_constants.album_first_free_packet_time);
    own({1, 1}, 1, 8, piece_status::placed);
    EXPECT_EQ(what_waits(), "");
    own({1, 1}, 9, 9, piece_status::card);
    EXPECT_EQ(what_waits(), "unplaced tiles");
    place_piece({{1, 1}, 9});
    EXPECT_EQ(what_waits(), "new fish");
    // The fish from the step before is still new, so this also shows that a packet comes first in
    // the answer.
    shorten_packet_time(def_constants.album_first_free_packet_time);
    EXPECT_EQ(what_waits(), "new packet");
    // Owning each piece once silences the call, although the packet is due and cards lie unplaced.
    for (const auto& page : all_pages()) own(page, 1, 9, piece_status::card);
    EXPECT_EQ(what_waits(), "") << "there is nothing left to find";
}

TEST_F(the_album, gives_first_what_the_fullest_page_lacks) {
    own({4, 2}, 1, 7, piece_status::card);
    // Seven of nine leave pieces 8 and 9 open, and a packet of five must bring at least two cards
    // for them.
    const auto wanted = [](const album_piece& piece) { return piece.c_id == 4 && piece.p_id == 2 && piece.t_id > 7; };
    for (int i = 0; i < 20; ++i) {
        const auto cards = get_new_packet_cards(5);
        EXPECT_EQ(cards.size(), 5u);
        EXPECT_GE(std::ranges::count_if(cards, wanted), 2);
    }
    own({4, 2}, 8, 9, piece_status::card);  // now a card of each packet is one that he has
    for (int i = 0; i < 20; ++i)
        EXPECT_TRUE(std::ranges::any_of(get_new_packet_cards(3), [](const album_piece& piece) {
            return get_piece_status(piece) != piece_status::none;
        }));
}

// Right after the payment the disk has both sides of it.
TEST_F(the_album, books_a_packet_with_its_price_in_one_write) {
    const auto& kinds = packet_kinds();
    EXPECT_FALSE(can_open_packet(kinds[0]));  // not yet
    // The second kind costs ten of the 20 coins. Coins and cards are both read back from the file,
    // so a payment written without its cards would show.
    EXPECT_EQ(open_packet(kinds[1]).size(), 5u);
    EXPECT_EQ(stored("/stats/coins"), 10);
    EXPECT_EQ(stored_cards(), 5);

    shorten_packet_time(def_constants.album_first_free_packet_time);
    ASSERT_TRUE(can_open_packet(kinds[0]));
    EXPECT_EQ(open_packet(kinds[0]).size(), 3u);
    EXPECT_EQ(stored_cards(), 8);
    EXPECT_EQ(packet_due_in(), def_constants.album_free_packet_time);
    const std::int64_t now = engine::clock::calendar();
    lib_database::set_data("album", "last_time", now + 30 * 86400);  // since then the clock was set back
    // A last time 30 days ahead would otherwise mean a wait of a month and more. packet_due_in()
    // is asked first because that call puts the stored time back to now, which the next line
    // checks.
    EXPECT_EQ(packet_due_in(), def_constants.album_free_packet_time);
    EXPECT_EQ(lib_database::get_data("album", "last_time"), now) << "the wait has begun anew";

    EXPECT_FALSE(can_open_packet(kinds[2]));
    const int had = album_duplicates();
    // One copy may be new and go to its page, so eleven are aimed at: with 2 duplicates before,
    // nine copies make 10 or 11. had must not exceed 11, or the size would wrap round.
    add_cards(std::vector<album_piece>(std::size_t(11 - had), album_piece{{9, 3}, 9}));
    ASSERT_TRUE(can_open_packet(kinds[2]));
    const int before = stored_cards();
    EXPECT_EQ(open_packet(kinds[2]).size(), 3u);
    // Duplicates count as cards in stored_cards(), so the price goes down and the three drawn
    // cards go up in the same sum.
    EXPECT_EQ(stored_cards(), before - def_constants.album_duplicates_needed + 3);
}

TEST_F(the_album, gives_a_fish_once) {
    own({1, 1}, 1, 8, piece_status::placed);
    own({1, 1}, 9, 9, piece_status::card);
    EXPECT_TRUE(is_page_full({1, 1}));
    EXPECT_FALSE(is_fish_owned(2));
    EXPECT_TRUE(place_piece({{1, 1}, 9}));
    EXPECT_TRUE(is_fish_owned(1) && is_fish_owned(2));
    EXPECT_EQ(stored("/album/new_fish/2"), 1);

    lib_database::set_stats_data("coins", 100);
    EXPECT_TRUE(buy_fish(3));
    EXPECT_EQ(stored("/owned_items/album/fish/3/owned"), true);
    EXPECT_LT(stored("/stats/coins"), 100);
    // Fish 3 belongs to page 2 of character 1. It was bought and seen before, so completing that
    // page must not mark it as new again.
    remove_from_new_fish(3);
    own({1, 2}, 1, 9, piece_status::placed);
    EXPECT_FALSE(is_new_fish(3));

    lib_database::set_stats_data("coins", 0);
    EXPECT_FALSE(buy_fish(4));
    EXPECT_FALSE(is_fish_owned(4));
}

TEST_F(the_album, leads_back_to_the_room_from_which_it_was_opened) {
    enter("scene_classroom");
    auto& hud = *lib_interface::interface;
    // The height is noted in the classroom because the bar must look the same after the visit; in
    // the album the same button leads back here and not to the hall.
    const float home = hud.button("home_button").y;
    tap(place("album_button"));
    run(3000);
    ASSERT_EQ(engine::scenes::current(), "scene_album");
    EXPECT_FALSE(find("settings_button"));
    tap(place("home_button"));
    run(5000);
    EXPECT_EQ(engine::scenes::current(), "scene_classroom");
    EXPECT_TRUE(find("settings_button"));
    EXPECT_EQ(hud.button("home_button").y, home);
    EXPECT_EQ(hud.button("home_button").params.scene, "scene_hall");
}

TEST_F(the_album, lets_a_packet_be_torn_open_and_its_cards_be_collected) {
    open("packets");
    tap(place("button_coin"));
    run(1500);
    const auto packet = find("picture")->content_bounds();
    const float y = packet.y_min + 15;
    drag({packet.x_min, y}, {packet.centre().x, y});  // not far enough: it rolls back
    run(1500);
    ASSERT_TRUE(find("strip"));
    tap(packet.centre());
    EXPECT_TRUE(copying_child().copies_one()) << "a hand shows the stroke";
    run(4500);
    EXPECT_FALSE(find("strip"));
    // With 100 coins another packet could be paid for, so a tap too many that bought one would
    // show in the sum. Five taps collect the five cards, and the twelve after them must leave the
    // coins alone.
    lib_database::set_stats_data("coins", 100);
    for (int i = 0; i < 5; ++i) tap({240, 150}), run(300);
    for (int i = 0; i < 12; ++i) tap({240, 150}), run(150);  // too many
    run(1000);
    EXPECT_EQ(lib_database::coins(), 100);
    EXPECT_TRUE(find("button_coin"));
    EXPECT_TRUE(find("home_button"));
    EXPECT_TRUE(find("mark_button_album"));
}

TEST_F(the_album, fans_the_cards_that_are_left_anew_and_tells_once_what_one_has) {
    for (const auto& page : all_pages()) own(page, 1, 8, piece_status::card);
    open("packets");
    tap(place("button_coin"));
    run(1500);
    const auto packet = find("picture")->content_bounds();
    drag({packet.x_min, packet.y_min + 15}, {packet.x_max, packet.y_min + 15});
    run(4500);
    // Unlike find(), this gathers all matches on the stage, and hidden ones too.
    const auto seen = [](const auto& is_one) {
        std::vector<engine::display_object*> found;
        const std::function<void(engine::display_object&)> look = [&](engine::display_object& in) {
            if (is_one(in)) found.push_back(&in);
            in.each_part(look);
        };
        look(engine::stage());
        return found;
    };
    const std::string words = utils::get_text("duplicate", "album");
    for (int left = 4; left > 0; --left) {
        tap({240, 150}), run(100);
        EXPECT_LE(seen([&](auto& each) {
            const auto* text = dynamic_cast<engine::text*>(&each);
            return text && text->content() == words;
        }).size(), 1u);
        run(400);
        const auto cards = seen([](auto& each) { return each.kind() == std::string("piece_card"); });
        ASSERT_EQ(int(cards.size()), left);
        float leaning = 0;
        // The turns of a symmetrical fan cancel out: three cards at -10, 0 and 10 degrees, say,
        // add up to 0.
        for (const auto* card : cards) leaning += card->rotation;
        EXPECT_NEAR(leaning, 0, 0.01f) << "as many to the left as to the right";
    }
}

TEST_F(the_album, opens_a_packet_while_a_popup_is_still_closing) {
    shorten_packet_time(int(packet_due_in()) + 1);
    open("packets");
    lib_popups::show_popup("out_of_coins"), run(800);
    const auto packet = place("packet_time");    // half of it is behind the popup
    // The first tap closes the popup. No time passes before the second, 25 to the left of the
    // packet's middle, so it comes while the popup is on its way out.
    tap({20, 160}), tap({packet.x - 25, packet.y}), run(1000);
    EXPECT_FALSE(lib_popups::open_popup());
    EXPECT_TRUE(find("opening_packet"));
}

TEST_F(the_album, sells_no_packet_to_one_who_turns_away) {
    open("packets");
    tap(place("button_coin"));
    // Three ways of turning away follow: a finger held on the other tab, a quick tap on it, and
    // the home button. The tap on the price comes right before in each case, and the coins must
    // still be 20 in the end.
    finger(engine::touch_phase::began, place("button_album")), run(500);
    finger(engine::touch_phase::ended, place("button_album")), run(1000);
    EXPECT_FALSE(find("button_coin"));
    tap(place("button_packets")), run(1000);
    tap(place("button_coin"));
    tap(place("button_album")), run(1000);
    tap(place("button_packets")), run(1000);
    tap(place("button_coin"));
    tap(place("home_button")), run(5000);
    EXPECT_EQ(lib_database::coins(), 20);
    EXPECT_EQ(engine::scenes::current(), "scene_hall");
}

TEST_F(the_album, sells_a_packet_to_a_tap_on_it_and_not_beside_it) {
    open("packets");
    const engine::box packet = dynamic_cast<game_object&>(*find("packet_coin")).item("picture")->content_bounds();
    tap({packet.x_min - 10, packet.centre().y}), run(1000);
    EXPECT_EQ(lib_database::coins(), 20);
    tap({packet.x_min + 20, packet.centre().y}), run(1000);
    EXPECT_EQ(lib_database::coins(), 10);
}

TEST_F(the_album, shortens_the_wait_for_a_video_that_is_watched_to_its_end) {
    tavrin_settings.rewarded_videos_disabled = false;
    session.video_ads = true;
    bool ready = true;
    // The handler refers to the local ready, so it is cleared at the end of the test, before that
    // variable is gone.
    services::lib_ads.is_video_ready = [&](std::string_view, bool) { return ready; };
    const auto tell = [](const char* action, bool success) {
        engine::events::dispatch({"rewarded_video_event", {{"action", action}, {"success", success}}});
        run(1000);
    };
    open_packet(packet_kinds()[0]);
    open("packets");
    const auto wait = packet_due_in();
    // The unsuccessful video comes first. The check at the head of the second round shows that it
    // changed nothing; the reward of the successful one is checked after the loop.
    for (const bool success : {false, true}) {
        EXPECT_NEAR(double(packet_due_in()), double(wait), 10);
        tap(place("button_ad"));
        run(1000);
        tap(place("button_watch_video"));
        run(500);
        // With no video ready, the button must be gone after a rewarded one; the preload event
        // brings it back.
        ready = false, tell("playback_ended", success);
        EXPECT_FALSE(success && find("button_ad"));
        ready = true, tell("preload", true);
    }
    EXPECT_TRUE(find("button_ad"));
    EXPECT_NEAR(double(packet_due_in()), double(wait - def_constants.album_free_packet_video_reward), 10);

    // Three seconds are left, enough to open the popup but not to outlast the run below, so the
    // wait ends behind it.
    shorten_packet_time(int(packet_due_in()) - 3);
    tap(place("button_ad")), run(1000);
    EXPECT_TRUE(lib_popups::open_popup());
    run(3000);
    EXPECT_FALSE(lib_popups::open_popup()) << "there is nothing left to watch it for";
    services::lib_ads.is_video_ready.clear();
}

TEST_F(the_album, takes_a_piece_into_its_place_and_no_other) {
    own({1, 1}, 1, 8, piece_status::placed);
    own({1, 1}, 9, 9, piece_status::card);
    open("album");
    const auto screen = engine::screen::play_area();
    const auto page = place("bg");
    tap({screen.x_min + 70, screen.y_max - 85});  // the card, behind the row of characters
    run(800);
    const auto piece = find("tile")->to_content({});
    drag(piece, page);
    run(1000);
    EXPECT_EQ(get_piece_status({{1, 1}, 9}), piece_status::card);

    drag(piece, {page.x + shape(9).x, page.y + shape(9).y});
    EXPECT_EQ(stored("/album/new_fish/2"), 1);  // before the piece has settled
    finger(engine::touch_phase::began, {page.x + shape(1).x, page.y + shape(1).y}), run(1000);
    finger(engine::touch_phase::ended, page);   // another one that the player has in his hand meanwhile
    run(3000);
    EXPECT_TRUE(find("fish_checkmark"));
    EXPECT_FALSE(find("piece_1"));
    tap(place("fish"));
    run(2000);
    EXPECT_TRUE(find("aquarium_holes"));
}

TEST_F(the_album, shows_the_cards_of_the_page_to_which_a_fish_leads_and_where_their_pieces_belong) {
    own({2, 1}, 1, 8, piece_status::placed);
    own({2, 1}, 9, 9, piece_status::card);
    own({1, 1}, 1, 1, piece_status::card);
    open("album");  // at another page
    tap(place("button_fish")), run(2500);
    tap(place("menu_fish_5")), run(1000);
    tap(lib_popups::open_popup()->item("button_album_popup")->content_bounds().centre()), run(3000);
    const auto screen = engine::screen::play_area();
    tap({screen.x_min + 70, screen.y_max - 85}), run(4000);  // the card comes forward
    copying_child child;
    EXPECT_TRUE(child.copies_one());
    run(6000);
    EXPECT_TRUE(is_fish_owned(5));
    EXPECT_FALSE(child.copies_one()) << "it isn't needed any more";
}

TEST_F(the_album, opens_its_pages_where_cards_wait) {
    own({1, 1}, 1, 1, piece_status::placed);
    open("album");
    tap(place("button_packets")), run(500);
    // This card comes after the album tab has been opened once, so the pages must be chosen anew
    // on the way back. A piece already placed, as at character 1, doesn't count as waiting.
    own({9, 2}, 1, 1, piece_status::card);  // from a packet
    tap(place("button_album")), run(2500);
    EXPECT_TRUE(find("shine"));
    EXPECT_LE(find("menu_char_9")->content_bounds().x_max, engine::screen::play_area().x_max);
}

TEST_F(the_album, opens_the_row_of_fish_at_the_new_one_and_forgets_only_what_was_seen) {
    lib_database::set_stats_data("coins", 100);
    for (const int fish : {2, 20}) buy_fish(fish);
    const auto is_in_sight = [](int fish) {
        return engine::screen::play_area().contains(place("menu_fish_" + std::to_string(fish)));
    };
    const auto take_out = [&](int fish) {
        const auto at = place("menu_fish_" + std::to_string(fish));
        // Lifts the fish 60 out of the row; the scene is left afterwards, so that the next open()
        // starts afresh.
        for (const auto phase : {engine::touch_phase::began, engine::touch_phase::moved, engine::touch_phase::ended})
            finger(phase, {at.x, phase == engine::touch_phase::began ? at.y : at.y - 60});
        run(500);
        enter("scene_hall");
    };
    open("fish");
    EXPECT_TRUE(is_in_sight(20)) << "the latest one";
    take_out(20);
    EXPECT_TRUE(is_new_fish(2)) << "it was never in sight";
    open("fish");
    EXPECT_TRUE(is_in_sight(2));
    take_out(1);
    EXPECT_FALSE(has_new_fish()) << "it lay beside the one that was taken";
}

TEST_F(the_album, offers_a_fish_also_beside_the_glow_of_a_new_one) {
    lib_database::set_stats_data("coins", 100);
    buy_fish(28);
    open("fish");
    const engine::point beside = place("menu_fish_27");
    // 22 to the right of the middle is towards fish 28, whose glow must not take the tap.
    tap({beside.x + 22, beside.y}), run(500);
    EXPECT_TRUE(lib_popups::open_popup());
}

TEST_F(the_album, shows_whoever_taps_a_fish_how_it_gets_into_the_tank) {
    open("fish");
    copying_child child;
    // Ends with the first stroke copied, or after 300 looks if the hand doesn't come; the tap at
    // every thirtieth look must not keep it from finishing.
    for (int i = 0; i < 300 && child.copied() == 0; ++i) {
        if (i % 30 == 0) tap(place("menu_fish_1"));  // and on and on
        child.watch();
    }
    EXPECT_EQ(child.copied(), 1);
    run(1000);
    EXPECT_EQ(lib_database::get_data("aquarium", "fishies")["placeholder_1"]["id"], 1);
}

TEST_F(the_album, lets_go_of_its_shelf_wherever_the_finger_goes) {
    open("album");
    const auto character = place("menu_char_2");
    finger(engine::touch_phase::began, character);
    for (const auto phase : {engine::touch_phase::moved, engine::touch_phase::ended})
        finger(phase, {character.x - 100, character.y - 200});
    // A shelf that still held the finger would keep this tap from the button.
    tap(place("home_button"));
    run(5000);
    EXPECT_EQ(engine::scenes::current(), "scene_hall");
}

TEST_F(the_album, keeps_fish_where_they_fit) {
    open("fish");
    const auto list = place("menu_fish_1");
    const auto take_to = [&](std::string_view name) {
        const auto to = place(name);
        finger(engine::touch_phase::began, list);
        // First up out of the row, then across, so that the move is taken as lifting a fish and
        // not as scrolling.
        finger(engine::touch_phase::moved, {list.x, list.y - 30});
        finger(engine::touch_phase::moved, to);
        finger(engine::touch_phase::ended, to);
        run(1500);
    };
    take_to("placeholder_11");  // an eel's hole
    EXPECT_EQ(lib_database::get_data("aquarium", "fishies"), json());
    // Taken beforehand, since a filled place is no longer shown and place() would fail.
    const auto there = place("placeholder_4");
    take_to("placeholder_4");
    const json parked = {{"placeholder_4", {{"id", 1}, {"p_id", 4}}}};
    EXPECT_EQ(lib_database::get_data("aquarium", "fishies"), parked);

    finger(engine::touch_phase::began, there);
    finger(engine::touch_phase::moved, {there.x, there.y + 40});
    EXPECT_EQ(lib_database::get_data("aquarium", "fishies"), parked) << "the game may be left in the middle of it";
    finger(engine::touch_phase::cancelled, {there.x, there.y + 40});
    run(500);
    EXPECT_EQ(lib_database::get_data("aquarium", "fishies"), parked);

    const auto hole = place("placeholder_10");
    drag(list, hole, 800), run(1000);        // aslant
    EXPECT_FALSE(find("placeholder_10"));
    drag(hole, {hole.x, hole.y + 40}), run(1000);

    enter("scene_hall");
    // The fish must come back from what was stored, so the place stays hidden after a new visit.
    open("fish");
    EXPECT_FALSE(find("placeholder_4"));
    EXPECT_EQ(lib_database::get_data("aquarium", "fishies"), parked);
}

}  // namespace
