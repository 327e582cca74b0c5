// What the single kinds of popups offer, and that all of them can be read in every language.
#include "tests/game/popups/open_popups.hpp"

#include "game/frame/def_languages.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/popups/image_button.hpp"
#include "game/popups/popup_samples.hpp"
#include "game/popups/popup_test_menu.hpp"

namespace {

// Opens single kinds of popups, lets the clock run in measured steps, presses their buttons or
// sends touches, and then reads what is shown. The fixture here sets the coins first and then
// opens the offer with two callbacks that write into `ended`, so one string tells which of them
// ran last. The other tests use the plain fixture and look at the popup's items, at the session or
// at the stored settings. A popup is examined after a run long enough for its movement or its
// clock, so the milliseconds are part of what is tested.
class the_offer_to_play_on : public open_popups {
protected:
    void lose(int coins) {
        begin();
        lib_database::set_stats_data("coins", coins);
        open("continue_minigame", {.pay_callback = [this] { ended = "paid"; },
                                   .close_callback = [this] { ended = "over"; }});
    }
    std::string ended;
};

TEST_F(the_offer_to_play_on, is_one_centred_button_for_four_seconds) {
    lose(3);
    EXPECT_FALSE(shown().item("button_watch_video"));
    EXPECT_NEAR(shown().item("button_buy")->content_bounds().centre().x, engine::screen::play_area().centre().x, 0.5);
    // The popup takes the back button for itself but isn't ended by it: `ended` is still empty
    // 3500 ms later.
    EXPECT_TRUE(lib_popups::on_back_button_pressed());
    tap(outside);                          // that makes the clock wait only for who tapped on before
    run(3500);
    EXPECT_EQ(ended, "");
    // The end must fall between 3500 and 3800 ms after the offer is opened.
    run(300);
    EXPECT_EQ(ended, "over");
    EXPECT_FALSE(lib_popups::open_popup());
}

TEST_F(the_offer_to_play_on, is_not_made_to_who_cannot_take_it) {
    lose(2);
    // No time has run since the popup was opened, so 2 coins are refused while it opens, and by
    // the same callback as when the time is up.
    EXPECT_EQ(ended, "over");
    EXPECT_FALSE(lib_popups::open_popup());
}

TEST_F(the_offer_to_play_on, holds_for_a_press_in_the_last_instant) {
    lose(3);
    const auto button = shown().item("button_buy")->content_bounds().centre();
    // The finger goes down at 3620 ms and is still down at 3820, when an untouched offer is
    // already over. A closing after the payment would leave "over" in `ended`.
    run(3620);
    engine::touch::finger(engine::touch_phase::began, 1, button.x, button.y);
    run(200);  // the time is up, but the finger is still down
    engine::touch::finger(engine::touch_phase::ended, 1, button.x, button.y);
    run(400);
    EXPECT_EQ(ended, "paid");
}

TEST_F(open_popups, hold_back_the_buttons_of_a_lost_game_until_its_ad_is_over) {
    begin();
    int ads = 0;
    services::lib_ads.check_will_show_interstitial = [](std::string_view) { return true; };
    // Counts the calls and answers true each time, as if an ad had really come up.
    services::lib_ads.show_interstitial = [&](std::string_view) { return ++ads > 0; };
    open("game_over", {.data = {{"score", 5}, {"highscore", 3}}});
    EXPECT_FALSE(shown().item("button_home")->visible);
    run(1000);
    EXPECT_EQ(ads, 1);
    // The back button is taken but must not close the popup while the ad is up, which the
    // assertion below proves.
    EXPECT_TRUE(lib_popups::on_back_button_pressed());
    run(300);
    ASSERT_TRUE(lib_popups::open_popup());
    engine::events::dispatch({"interstitialClose"});
    run(300);
    for (const char* button : {"button_home", "button_restart", "button_close"}) {
        EXPECT_TRUE(shown().item(button)->visible);
        // A scale of 1 means that the buttons have come in at full size and aren't left halfway
        // through an animation.
        EXPECT_EQ(shown().item(button)->x_scale, 1);
    }
}

TEST_F(open_popups, count_down_a_rent_to_its_end) {
    begin();
    const auto end = engine::clock::calendar() + 2;
    open("character_locked", {.info = true, .end_time = end, .data = {{"character_id", 12}}});
    // The reference is held while the clock runs, so the popup has to change this same text and
    // not make a new one.
    auto& counter = *shown().item<engine::text>("counter");
    EXPECT_EQ(counter.content(), "00:02");
    EXPECT_FALSE(shown().item("button_buy"));
    // That is 3 seconds past the end: the counter stays at zero and doesn't go below it.
    run(5000);
    EXPECT_EQ(counter.content(), "00:00");
    open("character_locked", {.data = {{"character_id", 5}}});
    EXPECT_FALSE(lib_popups::open_popup()) << "this hero belongs to everybody";
}

TEST_F(open_popups, are_listed_for_the_developers) {
    begin({.debug = true});
    popup_test_menu::toggle();
    run(50);
    const auto area = engine::screen::play_area();
    tap({area.x_min + 50, area.centre().y - 50 + 32});  // the second line
    run(300);
    EXPECT_EQ(shown().popup_kind, "settings");
    popup_test_menu::toggle();
}

TEST_F(open_popups, change_the_settings_at_once) {
    begin({.store = "huawei"});
    session.christmas_enabled = true;
    // The tuple holds copies, so the presses below don't change what is compared with later.
    const auto before = std::tuple(session.sound, session.music, session.video_ads, session.notifications);
    open("settings");
    photograph("settings");
    for (const char* action : {"button_sfx", "button_music", "button_video_ads", "button_notifications",
                               "button_xmas_theme"})
        press(action);
    EXPECT_TRUE(lib_popups::open_popup());
    EXPECT_FALSE(tavrin_settings.pack("christmas"));
    // Reading the session anew proves that each press was stored, not only kept in memory.
    load_session();  // as the next launch does
    const auto [sound, music, videos, reminders] = before;
    EXPECT_EQ(session.sound, !sound);
    EXPECT_EQ(session.music, !music);
    EXPECT_EQ(session.video_ads, !videos);
    EXPECT_EQ(session.notifications, !reminders);
    EXPECT_TRUE(session.christmas_disabled_by_user);
}

TEST_F(open_popups, speak_the_chosen_language_at_once) {
    begin();
    open("settings");
    press("button_languages");
    run(900);  // the list glides into place
    ASSERT_EQ(shown().popup_kind, "languages");
    tap({engine::screen::play_area().centre().x, shown().item("scroller")->content_bounds().centre().y});
    run(700);
    // Which language lies in the middle of the list doesn't matter, as long as it isn't the first.
    EXPECT_NE(session.language_index, 1);
    // The text is looked up in the language chosen just now, so a title left in the old one fails
    // here.
    EXPECT_EQ(shown().item<engine::text>("title")->content(), utils::get_text("title", "languages"));
    press("button_close");
    run(200);
    EXPECT_EQ(shown().popup_kind, "settings");
}

// Everything written on it, with the place of each text.
void each_text(engine::display_object& in, const std::function<void(engine::text&)>& visit) {
    // A text is visited before its own parts, and groups are searched to any depth.
    if (auto* text = dynamic_cast<engine::text*>(&in)) visit(*text);
    in.each_part([&](engine::display_object& part) { each_text(part, visit); });
}

TEST_F(open_popups, keep_every_text_of_every_language_in_their_frames) {
    begin({.debug = true});  // a missing text shows its key
    lib_database::set_stats_data("coins", 50);
    // Languages are numbered from 1 without gaps; the first number that isn't found ends the loop.
    for (int language = 1; find_language(language); ++language) {
        utils::set_language(language);
        for (const auto& sample : popup_samples::all()) {
            if (sample.at("kind") == "") continue;
            SCOPED_TRACE(find_language(language)->name_english + " " + sample.at("title").get<std::string>());
            popup_samples::show(sample.at("title").get<std::string>());
            auto& made = shown();
            // A popup still growing would be measured too small, so it is set to full size before
            // its frame and its texts are measured.
            made.set_scale(1);
            const auto frame = made.layers["frame"]->content_bounds();
            EXPECT_LE(frame.height(), engine::screen::play_area().height());
            each_text(made.content, [&](engine::text& text) {
                EXPECT_FALSE(text.content().starts_with("--")) << text.content();
                // The lines of that list may lie outside the frame, but they have already been
                // checked for missing texts above.
                if (made.popup_kind == "languages" && &text != made.item("title")) return;  // they scroll
                const auto place = text.content_bounds();
                EXPECT_GE(place.x_min, frame.x_min + 8) << text.content();
                EXPECT_LE(place.x_max, frame.x_max - 8) << text.content();
                EXPECT_LE(place.y_max, frame.y_max - 8) << text.content();
            });
        }
    }
}

TEST_F(open_popups, group_digits_by_three) {
    using lib_popups::comma_value;
    EXPECT_EQ(comma_value("1234567"), "1 234 567");
    // Neither the sign nor the digits after the point count for the groups.
    EXPECT_EQ(comma_value("-12345.6789"), "-12 345.6789");
    EXPECT_EQ(comma_value("123"), "123");
}

TEST_F(open_popups, count_down_on_a_button) {
    begin();
    int ended = 0;
    const auto button = [&](std::int64_t seconds, bool show_seconds) -> image_button& {
        const button_label label{.end_time = engine::clock::calendar() + seconds, .show_seconds = show_seconds};
        return lib_popups::new_button(engine::stage(), {.label = "", .label_params = label,
                                                        .time_ended_callback = [&] { ++ended; }});
    };
    EXPECT_EQ(button(90, true).label, "01:30");
    // Without seconds it shows hours and minutes, rounded up: 90 s are 1.5 minutes and give 00:02,
    // and 8 hours less 30 s are 479.5 minutes and give 08:00.
    EXPECT_EQ(button(90, false).label, "00:02");
    EXPECT_EQ(button(8 * 3600 - 30, false).label, "08:00");
    EXPECT_EQ(ended, 0);
    button(-100, true);  // its moment came while the game was away
    // In 3 seconds only the last button is past its end, and it must call back once, not again
    // with every tick.
    run(3000);
    EXPECT_EQ(ended, 1);
}

}  // namespace
