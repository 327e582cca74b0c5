// What the single kinds of popups offer, and that all of them can be read in every language.
#include "tests/game/popups/open_popups.hpp"

#include "game/frame/def_languages.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/popups/image_button.hpp"
#include "game/popups/popup_samples.hpp"

namespace {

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
    EXPECT_TRUE(lib_popups::on_back_button_pressed());
    tap(outside);
    run(3500);
    EXPECT_EQ(ended, "");
    run(200);
    EXPECT_EQ(ended, "over");
    EXPECT_FALSE(lib_popups::open_popup());
}

TEST_F(the_offer_to_play_on, is_not_made_to_who_cannot_take_it) {
    lose(2);
    EXPECT_EQ(ended, "over");
    EXPECT_FALSE(lib_popups::open_popup());
}

TEST_F(the_offer_to_play_on, holds_for_a_press_in_the_last_instant) {
    lose(3);
    const auto button = shown().item("button_buy")->content_bounds().centre();
    run(3620);
    engine::touch::finger(engine::touch_phase::began, 1, button.x, button.y);
    run(200);  // the time is up, but the finger is still down
    engine::touch::finger(engine::touch_phase::ended, 1, button.x, button.y);
    run(400);
    EXPECT_EQ(ended, "paid");
}

TEST_F(open_popups, change_the_settings_at_once) {
    begin({.store = "huawei"});
    const auto before = std::tuple(session.sound, session.music, session.video_ads, session.notifications);
    open("settings");
    for (const char* action : {"button_sfx", "button_music", "button_video_ads", "button_notifications"}) press(action);
    EXPECT_TRUE(lib_popups::open_popup());
    load_session();  // as the next launch does
    const auto [sound, music, videos, reminders] = before;
    EXPECT_EQ(session.sound, !sound);
    EXPECT_EQ(session.music, !music);
    EXPECT_EQ(session.video_ads, !videos);
    EXPECT_EQ(session.notifications, !reminders);
}

TEST_F(open_popups, speak_the_chosen_language_at_once) {
    begin();
    open("settings");
    press("button_languages");
    run(900);  // the list glides into place
    ASSERT_EQ(shown().popup_kind, "languages");
    tap({engine::screen::play_area().centre().x, shown().item("scroller")->content_bounds().centre().y});
    run(700);
    EXPECT_NE(session.language_index, 1);
    EXPECT_EQ(shown().item<engine::text>("title")->content(), utils::get_text("title", "languages"));
    press("button_close");
    run(200);
    EXPECT_EQ(shown().popup_kind, "settings");
}

// Everything written on it, with the place of each text.
void each_text(engine::display_object& in, const std::function<void(engine::text&)>& visit) {
    if (auto* text = dynamic_cast<engine::text*>(&in)) visit(*text);
    in.each_part([&](engine::display_object& part) { each_text(part, visit); });
}

TEST_F(open_popups, keep_every_text_of_every_language_in_their_frames) {
    begin({.debug = true});  // a missing text shows its key
    lib_database::set_stats_data("coins", 50);
    for (int language = 1; find_language(language); ++language) {
        utils::set_language(language);
        for (const auto& sample : popup_samples::all()) {
            if (sample.at("kind") == "") continue;
            SCOPED_TRACE(find_language(language)->name_english + " " + sample.at("title").get<std::string>());
            popup_samples::show(sample.at("title").get<std::string>());
            auto& made = shown();
            made.set_scale(1);
            const auto frame = made.layers["frame"]->content_bounds();
            EXPECT_LE(frame.height(), engine::screen::play_area().height());
            each_text(made.content, [&](engine::text& text) {
                EXPECT_FALSE(text.content().starts_with("--")) << text.content();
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
    EXPECT_EQ(button(90, false).label, "00:02");
    EXPECT_EQ(button(8 * 3600 - 30, false).label, "08:00");
    EXPECT_EQ(ended, 0);
    button(-100, true);  // its moment came while the game was away
    run(3000);
    EXPECT_EQ(ended, 1);
}

}  // namespace
