// The way of a full-screen ad through the mediator, seen on the screen: cover, silence, the ad, the reward.
#include "engine/stage.hpp"
#include "game/devtools/driver/object_records.hpp"
#include "game/devtools/load.hpp"
#include "game/devtools/simulated_creative.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/lib_ads/ad_loading_screen.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"
#include "tests/game/windowless.hpp"

namespace {

using engine::json;

// Brings up the engine as a simulator with a mediator that has one unit of each ad kind, and runs
// it for 20 seconds, after which a video is ready and a banner is on the screen. Tests then read
// the stage, the reward marks and the position of the music.
class simulated : public windowless {
protected:
    simulated() {
        start_engine({.calendar = 1'700'000'000, .simulator = true});
        load_settings({.store = "itunes", .debug = true, .set = {{"showAds", "true"}, {"ads_provider_mode", "fyber"},
                                                                 {"rewarded_videos_disabled", "false"}, {"banners_disabled", "false"}, {"show_ad_loading_screen", "true"}}});
        session = {};
        devtools::load();
        engine::events::listen(ears, "rewarded_video_event", [this](const engine::event& event) {
            if (event.fields["action"] == "playback_ended") rewards += event.fields["success"] == true ? '+' : '-';
        });
        const auto unit = [](const char* kind) -> json { return {{"p", "admob"}, {"pid", "x"}, {"pr", 1}, {"ty", kind}, {"cap", 9}}; };
        // Saved before the mediator is made, so that its units are in place from the start; they
        // stand under the same store name as in the settings above.
        utils::saveTable({{"a", "zenkoschool"}, {"h", "exit_room"},
                          {"s", {{"itunes", {unit("rewarded_video"), unit("interstitial"), unit("banner")}}}}}, "lib_ads_settings.json");
        mediator = std::make_unique<lib_ads_v2>();
        run(20'000);
        // Loops without end, because is_silent would take music that had run out for music that
        // was paused.
        music = engine::audio::play("sfx/minis/baloon_use.ogg", {.loops = -1});
    }
    ~simulated() override {
        // Members die after this body, so without the reset the mediator would outlive the
        // settings it was made under.
        mediator.reset();
        load_settings({});
    }
    template <class T>
    static T* shown() {
        // Looks at direct children of the stage alone and returns the first of the type, or null.
        for (const auto& child : engine::stage().children())
            if (auto* found = dynamic_cast<T*>(child.get())) return found;
        return nullptr;
    }
    // Music is silent when its position stands still. The check itself passes 200 ms, which add to
    // the times in the tests.
    bool is_silent() const {
        const double before = engine::audio::position(music);
        run(200);
        return engine::audio::position(music) == before;
    }
    engine::mortal ears;
    std::string rewards;
    std::unique_ptr<lib_ads_v2> mediator;
    engine::play_id music;
};

TEST_F(simulated, a_video_is_covered_silent_and_paid_once) {
    auto& videos = mediator->rewarded_videos;
    ASSERT_TRUE(music);
    EXPECT_FALSE(is_silent());
    ASSERT_TRUE(videos.is_video_ready("packet_video"));
    videos.show_video("packet_video");
    EXPECT_TRUE(shown<ad_loading_screen>());
    EXPECT_TRUE(shown<simulated_creative>());
    EXPECT_TRUE(is_silent());
    run(3000);
    EXPECT_EQ(rewards, "+");
    EXPECT_FALSE(shown<ad_loading_screen>());
    EXPECT_FALSE(shown<simulated_creative>());
    // The cover goes before the music returns, so there is a short silence with the game already
    // in view.
    EXPECT_TRUE(is_silent());
    run(1000);
    EXPECT_FALSE(is_silent());

    run(2000);
    ASSERT_TRUE(videos.is_video_ready("packet_video"));
    videos.show_video("packet_video");
    // Closing the ad unfinished still ends the playback, but with no success, hence the minus.
    engine::events::dispatch({"debug_close_creative", {{"finished", false}}});
    run(5000);
    EXPECT_EQ(rewards, "+-");
}

TEST_F(simulated, a_banner_lies_over_the_game_until_it_is_hidden) {
    EXPECT_TRUE(object_records::first("simulated_banner"));
    mediator->banners.hide();
    EXPECT_FALSE(object_records::first("simulated_banner"));
    mediator->banners.banner_border_enabled = true;
    mediator->banners.preload_in(0);
    run(100);
    // These refs turn false once their objects are destroyed, which is how the last check sees
    // both gone.
    const engine::ref banner(object_records::first("simulated_banner")), border(object_records::first("banner_border"));
    ASSERT_TRUE(banner && border);
    EXPECT_GE(border->content_bounds().y_max, banner->content_bounds().y_max);
    mediator->banners.keep_hidden(true);
    EXPECT_FALSE(banner || border);
}

}  // namespace
