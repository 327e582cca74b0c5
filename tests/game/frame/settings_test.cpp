/*
 * Fills the global tavrin_settings through load_settings from a store name, a debug flag and keys
 * with text values, then compares the outcome. The tests load again for another combination and
 * read the same global, so a reference taken before the first load serves for later ones too.
 * Covered are the differences between stores, values set for a run, settings that follow from
 * others, and the complaints about bad input.
 */
#include "tests/paths.hpp"
#include "game/frame/tavrin_settings.hpp"

#include <gtest/gtest.h>

#include "engine/files.hpp"
#include "game/frame/def_constants.hpp"

namespace {

class settings : public testing::Test {
protected:
    // Done in the constructor, so the resources folder is known before a test body makes its first
    // load.
    settings() { engine::files::use(engine::files::folder::resources, paths::resources); }
};

TEST_F(settings, differ_from_store_to_store) {
    struct {
        const char* store;
        bool ads, videos, gate, backup, notify;
        std::size_t reminders;
        double rate_after;
        int free_packet;
    } const cases[] = {
        {"play", true, false, false, true, true, 10, 600, 86400},
        {"itunes", false, false, true, false, true, 9, 3600, 43200},
        {"amazon", true, false, false, true, true, 10, 600, 86400},
        {"huawei", true, true, false, true, true, 10, 600, 86400},
        {"windows", false, true, false, false, false, 10, 600, 43200},
    };
    for (const auto& expected : cases) {
        load_settings({.store = expected.store});
        // Comes after load_settings, since the free packet time depends on the store: 86400 for
        // play, 43200 for itunes.
        load_constants();
        const auto& s = tavrin_settings;
        EXPECT_EQ(s.showAds, expected.ads) << expected.store;
        EXPECT_EQ(s.ads_free, !expected.ads) << expected.store;
        EXPECT_EQ(s.ads_provider_mode, expected.ads ? "config" : "") << expected.store;
        // The column says that videos are there, the setting that they are not, hence the
        // negation: huawei has true here and expects false.
        EXPECT_EQ(s.rewarded_videos_disabled, !expected.videos) << expected.store;
        EXPECT_EQ(s.parental_gate, expected.gate) << expected.store;
        EXPECT_EQ(s.can_use_android_backup, expected.backup) << expected.store;
        EXPECT_EQ(s.push_notifications, expected.notify) << expected.store;
        EXPECT_EQ(s.notifications.size(), expected.reminders) << expected.store;
        EXPECT_EQ(s.rate_after_first_run, expected.rate_after) << expected.store;
        EXPECT_EQ(def_constants.album_free_packet_time, expected.free_packet) << expected.store;
    }
}

TEST_F(settings, can_be_set_for_a_run) {
    // Values arrive as text and take the type of their setting: "false" becomes a bool, the text
    // for item_packs is read as JSON.
    load_settings({.store = "play",
                   .debug = true,
                   .set = {{"showAds", "false"}, {"print_debug", "false"}, {"appName", "My school"}, {"app_version", "2.0"},
                           {"item_packs", R"({"christmas": true})"}}});
    EXPECT_TRUE(tavrin_settings.debug);
    EXPECT_FALSE(tavrin_settings.print_debug);  // otherwise it follows `debug`
    // With play alone showAds is true and ads_free false. True here shows that ads_free is worked
    // out after the set values are in.
    EXPECT_TRUE(tavrin_settings.ads_free);      // follows what was set
    EXPECT_EQ(tavrin_settings.appName, "My school");
    EXPECT_EQ(tavrin_settings.app_version, "2.0");
    EXPECT_TRUE(tavrin_settings.pack("christmas"));

    EXPECT_TRUE(tavrin_settings.pack("update1"));  // which wasn't named
}

TEST_F(settings, follow_others_in_the_stores_that_want_it_so) {
    const auto& s = tavrin_settings;
    load_settings({.store = "amazon", .set = {{"show_cmp", "true"}, {"rewarded_videos_disabled", "false"}}});
    EXPECT_TRUE(s.lib_ads_wait_consent && s.force_show_rewarded);
    load_settings({.store = "play", .set = {{"show_cmp", "true"}, {"ironsource_mediation", "true"}}});
    EXPECT_TRUE(s.ironsource_adquality && s.ironsource_impressions_log_singular && s.ironsource_impressions_log_firebase);
    // The same show_cmp that went with true on amazon leaves both false on play, so the store
    // decides.
    EXPECT_FALSE(s.lib_ads_wait_consent || s.force_show_rewarded);
    load_settings({.store = "huawei"});
    EXPECT_TRUE(s.force_show_rewarded);
}

TEST_F(settings, have_an_edition_for_a_computer) {
    load_settings();
    const auto& s = tavrin_settings;
    EXPECT_EQ(s.targetPlatform, "itunes");
    EXPECT_TRUE(s.ads_free && s.parental_gate && s.hide_crosspromo && s.rewarded_videos_disabled);
    EXPECT_TRUE(s.shop_disabled && s.disable_crude_humor && s.can_use_android_backup);
    EXPECT_FALSE(s.push_notifications);

    // The edition without a store also calls itself itunes, yet these three are true there and
    // false once the store is named.
    load_settings({.store = "itunes"});
    EXPECT_FALSE(s.shop_disabled || s.disable_crude_humor || s.can_use_android_backup);
    // No store is named, but targetPlatform brings all of play's values, and shop_disabled of the
    // computer's edition is gone.
    load_settings({.set = {{"targetPlatform", "play"}}});
    EXPECT_TRUE(s.showAds && !s.parental_gate && !s.shop_disabled) << "a store comes whole";
}

TEST_F(settings, say_what_is_wrong) {
    const struct {
        settings_options options;
        const char* complaint;
    } cases[] = {{{.set = {{"shwoAds", "true"}}}, "no such setting: shwoAds"},
                 {{.set = {{"showAds", "maybe"}}}, "the setting showAds can't be maybe"},
                 {{.set = {{"item_packs", R"({"christmas": 2})"}}}, "the setting item_packs can't be {\"christmas\": 2}"},
                 {{.store = "all"}, "no such store: all"},
                 {{.set = {{"targetPlatform", "pray"}}}, "no such store: pray"}};
    for (const auto& [options, complaint] : cases) {
        try {
            load_settings(options);
            // Reached only if load_settings accepts the bad options. An exception of another type
            // isn't caught here and fails the test too.
            ADD_FAILURE() << complaint;
        } catch (const std::invalid_argument& wrong) {
            EXPECT_STREQ(wrong.what(), complaint);
        }
    }
}

}  // namespace
