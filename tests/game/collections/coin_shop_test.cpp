// The coin shop: what a finger earns there, the way in and back, and the ad that may follow.
#include "engine/keys.hpp"
#include "game/collections/coin_shop/coin_shop_game.hpp"
#include "game/collections/coin_shop/lib_exit_shop_ad.hpp"
#include "game/collections/load.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/services/crosspromo.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/minigames/load.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/playing.hpp"

using engine::json;
using engine::touch_phase;

namespace {

// The shop lies as an overlay over the wardrobe, and the ad service is replaced by hooks that the
// test answers itself. No video runs: show_video notes its placement, and video_event then reports
// how it ended.
class the_coin_shop : public playing {
protected:
    the_coin_shop() {
        lib_popups::load();
        minigames::load();
        collections::load();
        load_settings({.store = "play"});
        // Hooks that an earlier test has set would otherwise stay, as lib_ads is global.
        services::lib_ads = {};
        services::lib_ads.load = [] {};
        services::lib_ads.is_video_ready = [this] { return video_ready; };
        services::lib_ads.show_video = [this](std::string_view placement) { shown = placement; };
        enter("scene_wardrobe");
        session.video_ads = true;
        // Saved at once, because stored_coins() reads the file and not the memory.
        lib_database::set_stats_data("coins", 5, {.instant_save = true});
    }
    ~the_coin_shop() override { EXPECT_TRUE(errors.empty()) << errors.front(); }

    static void press_coin_counter() {
        tap(lib_interface::interface->item<game_object>("coin_counter")->item("middle")->content_bounds().centre());
    }
    // A failed ASSERT leaves only this method, and the test goes on after it.
    static void open() {
        press_coin_counter();
        run(2000);
        ASSERT_EQ(engine::scenes::overlay(), "scene_shop");
    }
    // Only while the shop's scene exists, as the casts are not checked for null.
    static coin_shop_game& shop() {
        return *dynamic_cast<coin_shop_game*>(dynamic_cast<game_scene*>(engine::scenes::find("scene_shop"))->game.get());
    }
    // Worked out at each call, so it follows the strip when that is dragged.
    static engine::point card() { return shop().item("pack_11")->content_bounds().centre(); }
    static std::string reward() {
        return shop().item<game_object>("pack_11")->item<engine::text>("title")->content();
    }
    static void back_key() {
        engine::keys::press({"back", true}), engine::keys::press({"back", false});
        run(1000);
    }
    // Through the offer, until the video runs.
    void start_video() {
        // Else the placement of an earlier video would pass for this one.
        shown.clear();
        tap(card()), run(1100);
        ASSERT_TRUE(lib_popups::open_popup());
        tap(lib_popups::open_popup()->item("button_watch_video")->content_bounds().centre()), run(600);
        EXPECT_EQ(shown, "shop_video");
    }
    // What the ad service reports to the game; success false stands for a video that wasn't
    // watched to its end.
    static void video_event(const char* action, bool success) {
        engine::events::dispatch({"rewarded_video_event", {{"action", action}, {"success", success}}});
    }
    // Exactly 1, so a layer that is still fading doesn't count.
    static bool has_interface() { return lib_interface::interface->layer("buttons")->alpha == 1; }
    static int stored_coins() { return save_file::read().at("stats").at("coins"); }

    // The hook reads it at each call, so a test can change it at any time.
    bool video_ready = true;
    std::string shown;
};

TEST_F(the_coin_shop, stays_alive_when_a_press_does_not_count) {
    open();
    // Both points are taken before the first tap. Each press is overtaken by a popup before it can
    // take effect, and must neither close the shop nor leave it deaf to the next touch.
    for (const engine::point pressed : {card(), shop().item("button_close")->content_bounds().centre()}) {
        tap(pressed);
        lib_popups::show_popup("settings"), run(600);
        lib_popups::close_at_once();
    }
    EXPECT_EQ(engine::scenes::overlay(), "scene_shop");
    // The same two presses, now undisturbed, do what they should.
    tap(card()), run(600);
    EXPECT_TRUE(lib_popups::open_popup());
    lib_popups::close_at_once();
    tap(shop().item("button_close")->content_bounds().centre()), run(1500);
    EXPECT_EQ(engine::scenes::overlay(), "");
}

TEST_F(the_coin_shop, pays_for_a_video_and_leads_back) {
    // Heard in the wardrobe, so that its silence under the shop means something.
    EXPECT_TRUE(sounds::play_event_sound("a_yawn"));
    open();
    EXPECT_FALSE(has_interface());
    EXPECT_FALSE(sounds::play_event_sound("a_yawn"));  // heroes go on below, unheard
    start_video();
    video_event("playback_ended", true);
    // 5 coins and 3 for the video, read from the file before any time has passed.
    EXPECT_EQ(stored_coins(), 8);                // at once
    EXPECT_EQ(shop().item<game_object>("coin_counter")->item<engine::text>("number")->content(), "8");

    // is_video_ready still answers true here, yet the card waits for a preload event before it can
    // be used again.
    tap(card()), run(600);                       // grey, until there is another one
    EXPECT_FALSE(lib_popups::open_popup());
    video_event("preload", true);
    start_video();
    video_event("playback_ended", false);        // closed early
    // The shop's own video has ended with the event before, so this success belongs to no video of
    // the shop and adds nothing to the 8.
    video_event("playback_ended", true);         // somebody else's
    EXPECT_EQ(lib_database::coins(), 8);

    video_event("preload", true);
    tap(card()), run(600);
    back_key();                                  // closes the offer first
    EXPECT_FALSE(lib_popups::open_popup());
    EXPECT_EQ(engine::scenes::overlay(), "scene_shop");
    back_key(), run(500);
    EXPECT_EQ(engine::scenes::overlay(), "");
    EXPECT_EQ(engine::scenes::current(), "scene_wardrobe");
    EXPECT_TRUE(has_interface());
    open();                                      // touch works again
}

TEST_F(the_coin_shop, offers_nothing_to_a_finger_that_slides_or_is_interrupted) {
    open();
    const auto at = card();
    // Sideways first, which moves the strip. Let go, it comes back to within a point of its place.
    drag(at, {at.x + 60, at.y});
    EXPECT_GT(card().x, at.x + 10);              // the strip follows
    run(1500);
    EXPECT_NEAR(card().x, at.x, 1);
    // Then up and off the card, and at last a touch that the system takes away. None of the three
    // is a tap.
    drag(at, {at.x, 5});
    finger(touch_phase::began, at), finger(touch_phase::cancelled, at);
    run(600);
    EXPECT_FALSE(lib_popups::open_popup());
}

TEST_F(the_coin_shop, has_a_grey_card_while_no_video_is_ready_and_a_sleeper_where_there_never_is_one) {
    // Video ads are on but none is ready: the card is there and does nothing.
    video_ready = false;
    open();
    EXPECT_FALSE(shop().item("no_packs"));
    tap(card()), run(600);
    EXPECT_FALSE(lib_popups::open_popup());
    back_key(), run(500);
    // With video ads off the card is missing altogether, and no_packs takes its place when the
    // shop is opened again.
    session.video_ads = false;
    open();
    EXPECT_FALSE(shop().item("pack_11"));
    ASSERT_TRUE(shop().item("no_packs"));
    const auto middle = engine::screen::play_area().centre();
    EXPECT_NEAR(shop().item("no_packs")->content_bounds().centre().x, middle.x, 1);  // in sight
}

TEST_F(the_coin_shop, lets_the_album_stand_still_and_small_games_without_buttons) {
    enter("scene_album");
    // The album stays alive under the overlay, so this reference can be used before, during and
    // after the visit.
    auto& album = *dynamic_cast<game_scene*>(engine::scenes::find("scene_album"))->game;
    open();
    EXPECT_TRUE(album.is_paused());
    back_key(), run(500);
    EXPECT_FALSE(album.is_paused());
    EXPECT_TRUE(has_interface());

    // Here the way in is the popup, not the coin counter, and the buttons must stay hidden after
    // the shop has closed, unlike in the album.
    enter("scene_crossy");
    lib_popups::show_popup("out_of_coins"), run(600);
    tap(lib_popups::open_popup()->item("button_shop")->content_bounds().centre()), run(2000);
    ASSERT_EQ(engine::scenes::overlay(), "scene_shop");
    back_key(), run(500);
    EXPECT_FALSE(has_interface());
}

TEST_F(the_coin_shop, may_pay_less_for_each_video_of_a_day) {
    def_constants.decrease_shop_video_reward = true;
    // The first video pays 3, and the card says 2 as soon as it has been paid. The later visits
    // begin and end with 2.
    for (const char* expected : {"3", "2", "2"}) {
        open();
        EXPECT_EQ(reward(), expected);
        start_video();
        video_event("playback_ended", true);
        EXPECT_EQ(reward(), "2");
        back_key(), run(500);
    }
    EXPECT_EQ(lib_database::coins(), 5 + 3 + 2 + 2);
    *session.last_video_time -= 86400;
    // The last video now lies 86400 seconds further back, a whole day, and the full reward is
    // offered again.
    open();
    EXPECT_EQ(reward(), "3");
    // The constants are global and would change the tests that follow.
    def_constants.decrease_shop_video_reward = false;
}

TEST_F(the_coin_shop, closes_once) {
    int closed = 0;
    services::lib_ads.show_exit_shop_ad = [&closed] { ++closed; };
    open();
    // back_key() itself runs 1000, so the later presses come when the shop is on its way out or
    // gone. None of them may call the hook a second time.
    for (int presses = 0; presses < 10; ++presses) back_key(), run(60);
    run(1000);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Records what is shown when the shop closes, as one string: i for an interstitial, ? for one with
// a wrong placement, a or b for a game of the crosspromo. The stored views are kept in data, where
// a test can read and replace them.
class exit_shop_ad : public the_coin_shop {
protected:
    exit_shop_ad() {
        auto& ads = services::lib_ads;
        ads.get_min_time_between_ads = [] { return 60; };
        // Null for a key that has not been set.
        ads.get_data = [this](std::string_view key) { return data.value(key, json()); };
        ads.set_data = [this](std::string_view key, const json& value) { data[std::string(key)] = value; };
        ads.show_interstitial = [this](std::string_view placement, bool force) {
            EXPECT_TRUE(force);
            ads_shown += placement == "exit_shop" ? "i" : "?";
            return true;
        };
        auto& games = services::lib_crosspromo_icon;
        games.initialized = games.all_data_ready = [this] { return games_ready; };
        games.get_games_data = [] { return json{{"assets_data", {{{"app_sku", "a"}}, {{"app_sku", "b"}}}}}; };
        games.new_crosspromo = [this](std::string_view sku) { ads_shown += sku; };
        // Two interstitials for each crosspromo.
        tavrin_settings.exit_shop_interstitial_cnt = 2;
        tavrin_settings.exit_shop_crosspromo_cnt = 1;
        // The base class has emptied lib_ads, so the show_exit_shop_ad that close_after() calls
        // comes from here.
        lib_exit_shop_ad::load();
    }

    // Closes the shop so long after the last ad, and answers what follows.
    std::string close_after(int seconds) {
        ads_shown.clear();
        // Moves the last ad back in time instead of waiting, so the limits can be tried to the
        // second.
        services::lib_ads.global_last_ad_shown = engine::clock::calendar() - seconds;
        services::lib_ads.show_exit_shop_ad();
        return ads_shown;
    }
    json data = json::object();
    std::string ads_shown;
    bool games_ready = true;
};

TEST_F(exit_shop_ad, takes_turns) {
    open();
    // Once through the real shop; the later turns call the hook directly.
    back_key(), run(500);
    const std::string first = ads_shown;
    EXPECT_TRUE(first == "a" || first == "b");
    // The time of the last ad and the time in the list of views must be the same.
    EXPECT_EQ(services::lib_ads.global_last_ad_shown, data["exit_shop_views"][0]["timestamp"]);
    EXPECT_EQ(close_after(59), "");              // uses up no turn
    // After the crosspromo come two interstitials, then the game that wasn't shown the first time.
    EXPECT_EQ(close_after(60) + close_after(60), "ii");
    EXPECT_EQ(close_after(60), first == "a" ? "b" : "a");
    EXPECT_EQ(close_after(60) + close_after(60), "ii");
    games_ready = false;
    // The crosspromo's turn has come, but its games are not ready. Nothing takes its place and no
    // view is noted, so six remain: one game, two interstitials, the other game, two more. The
    // turn is used up all the same, and an interstitial follows.
    EXPECT_EQ(close_after(60), "");
    EXPECT_EQ(data["exit_shop_views"].size(), 6u);
    EXPECT_EQ(close_after(60), "i");
}

TEST_F(exit_shop_ad, leaves_the_player_alone) {
    tavrin_settings.fo_delay_interstitial = 300;
    // 299 seconds after the first run is one too few for a delay of 300, and the decrement below
    // makes it enough.
    session.first_run = engine::clock::calendar() - 299;
    EXPECT_EQ(close_after(1000), "");
    --*session.first_run;
    EXPECT_NE(close_after(1000), "");
    tavrin_settings.exit_shop_show_delay = 30;
    // 30 seconds would be too short for the usual 60, so the shop's own delay goes first.
    EXPECT_NE(close_after(30), "");

    const auto now = engine::clock::calendar();
    tavrin_settings.exit_shop_max_per_hour = 2;
    // A view exactly 3600 seconds old still counts, which makes two, the most an hour may have.
    data["exit_shop_views"] = {{{"timestamp", now - 3600}}, {{"timestamp", now}}};
    EXPECT_EQ(close_after(1000), "");
    // One second older and it is dropped, as is the entry that can't be read. One is left, and
    // with the new view there are two.
    data["exit_shop_views"] = {{{"timestamp", now - 3601}}, "damaged", {{"timestamp", now}}};
    EXPECT_NE(close_after(1000), "");
    EXPECT_EQ(data["exit_shop_views"].size(), 2u);

    data = json::object();
    // Without both counts there are no turns: nothing is shown, and nothing is written either.
    tavrin_settings.exit_shop_interstitial_cnt.reset(), tavrin_settings.exit_shop_crosspromo_cnt.reset();
    EXPECT_EQ(close_after(1000), "");
    EXPECT_TRUE(data.empty());
}

}  // namespace
