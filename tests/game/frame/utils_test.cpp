#include "tests/paths.hpp"
#include "game/frame/services/analytics.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/utils.hpp"

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>

#include <gtest/gtest.h>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/step.hpp"
#include "game/frame/def_languages.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/base64.hpp"

using engine::json;

namespace {

TEST(base64, is_the_standard_one) {
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}, {std::string("\xff\0\xfe", 3), "/wD+"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(utils::base64_encode(bytes), text);
        EXPECT_EQ(utils::base64_decode(text), bytes);
    }
    for (const char* damaged : {"Zg=", "Zm9*", "Z===", "Zg==Zg=="}) EXPECT_EQ(utils::base64_decode(damaged), std::nullopt) << damaged;
}

TEST(helpers, tell_times_and_durations) {
    EXPECT_EQ(utils::get_timestamp(999), "00:00.999");
    EXPECT_EQ(utils::get_timestamp(65'432), "01:05.432");
    EXPECT_EQ(utils::get_timestamp(3'723'456), "1:02:03.456");
    const std::pair<double, std::string> labels[] = {{-1, ""}, {0, "<250"}, {260, "250-500"}, {2999, "2500-3000"}, {3000, "3000-3500"},
                                                     {9999, "9000-10000"}, {10'000, ">10000"}};
    for (const auto& [ms, label] : labels) EXPECT_EQ(utils::get_scene_loading_time_string(ms), label) << ms;
}

TEST(helpers, turn_hues_into_colours) {
    const std::pair<float, engine::colour> cases[] = {
        {0, {1, 0, 0}}, {120, {0, 1, 0}}, {240, {0, 0, 1}}, {360, {1, 0, 0}}, {-60, {1, 1, 0}}, {420, {1, 0, 1}}};
    for (const auto& [hue, colour] : cases) EXPECT_EQ(utils::hue_to_rgb(hue), colour) << hue;
    EXPECT_EQ(utils::rgb2lua(json{255, 0}), (engine::colour{1, 0, 1, 1}));
}

TEST(helpers, draw_another_number_than_the_last) {
    std::set<int> drawn;
    for (int i = 0; i < 200; ++i) drawn.insert(utils::different_random(4, 2));
    EXPECT_EQ(drawn, (std::set{1, 3, 4}));
    drawn.clear();
    for (int i = 0; i < 200; ++i) drawn.insert(utils::different_random(3));
    EXPECT_EQ(drawn, (std::set{1, 2, 3}));
    EXPECT_EQ(utils::different_random(1, 1, 1), 1);
}

TEST(analytics, reach_the_service_in_the_form_it_takes) {
    tavrin_settings.google_firebase = tavrin_settings.kardonEnterprise = true;
    json sent = json::array();
    services::firebase_analytics.LogEvent = [&](std::string_view name, const json& params) { sent.push_back({name, params}); };
    services::firebase_analytics.LogEvent_typed = [&](std::string_view name, const json& params) { sent.push_back({"typed", name, params}); };
    services::firebase_analytics.LogError = [&](const std::string& report) { sent.push_back(report); };
    utils::init_firebase_analytics();

    const json count = {{"value", "5"}, {"kind", "string"}};
    const std::string two_lines = std::string(99, 'a') + "é" + "\n";
    EXPECT_TRUE(utils::logEvent("one", {{std::string(50, 'k'), two_lines}, {"on", true}}));
    EXPECT_TRUE(utils::logEvent("two", {{"count", count}, {"text", "a\nb"}}));
    EXPECT_TRUE(utils::logEvent("errors", "a report"));
    EXPECT_FALSE(utils::logEvent("none", nullptr));
    EXPECT_EQ(sent, json({{"one", {{std::string(40, 'k'), std::string(99, 'a')}, {"on", true}}},
                          {"typed", "two", {{"count", count}, {"text", "a b"}}},
                          "a report"}));
    services::firebase_analytics = {};
}

TEST(error_report, tells_what_happened_before_once) {
    tavrin_settings = {};
    std::string report;
    engine::mortal listener;
    engine::events::listen(listener, "analytics_event", [&](const engine::event& event) {
        report = event.fields["log_params"];
        throw std::runtime_error("in the report's own listener");
    });
    for (int i = 1; i <= 25; ++i) utils::print_debug("TEST", "line", i);
    EXPECT_EQ(utils::print_stack().size(), 20);

    utils::error_description = "feeding 3";
    EXPECT_TRUE(utils::unhandledErrorListener({"it broke", "here"}));
    EXPECT_NE(report.find("\nfeeding 3\n\n\nError: it broke\nhere"), report.npos) << report;
    EXPECT_EQ(report.find("line 6"), report.npos);
    EXPECT_NE(report.find("line 7"), report.npos);
    utils::unhandledErrorListener({"again", ""});
    EXPECT_EQ(report.find("feeding"), report.npos);

    engine::set_error_listener(utils::unhandledErrorListener);
    {
        const utils::risky_step outer("touch frog");
        { const utils::risky_step done("build fly"); }
        engine::guarded("timer", [] {
            const utils::risky_step inner("insert fly into frog");
            throw std::runtime_error("full");
        });
        EXPECT_NE(report.find("\ninsert fly into frog\n"), report.npos) << report;
    }
    EXPECT_EQ(utils::error_description, "");
    engine::set_error_listener({});
}

class rate_question : public testing::Test {
protected:
    rate_question() : folder(std::filesystem::temp_directory_path() / ("rate_question_" + std::to_string(getpid()))) {
        engine::files::use(engine::files::folder::documents, folder);
        engine::files::use(engine::files::folder::resources, paths::resources);
        engine::clock::start(false, now);
        tavrin_settings = {.session_data_file = "session.dat", .rateDialog = true};
        session = {.first_run = now - 100};
        services::lib_popups.show_popup = [this](std::string_view kind, const services::popup_params& params) {
            EXPECT_EQ(kind, "rate_dialog");
            answer = params.callback;
        };
    }
    ~rate_question() override {
        services::lib_popups.show_popup.clear();
        engine::device::answer_alert(1);     // no browser could be opened
        engine::files::finish_writing();
        std::filesystem::remove_all(folder);
    }

    static constexpr std::int64_t now = 1'700'000'000, day = 86'400;
    const std::filesystem::path folder;
    std::function<void(int)> answer;
};

TEST_F(rate_question, comes_until_the_player_has_rated) {
    utils::showRateDialog = false;
    EXPECT_FALSE(utils::rateDialog());  // a run's first chance
    utils::showRateDialog = true;
    EXPECT_FALSE(utils::rateDialog());  // not on the first day …
    session.first_run = now - 601;
    EXPECT_TRUE(utils::rateDialog());   // … but once, after ten minutes
    answer(2);
    EXPECT_FALSE(utils::rateDialog());

    engine::clock::start(false, now + day - 1);
    EXPECT_FALSE(utils::rateDialog());
    engine::clock::start(false, now + day);
    EXPECT_TRUE(utils::rateDialog());
    EXPECT_FALSE(utils::rateDialog());  // he has left the grown-up's sum: no answer, but not at every return
    engine::clock::start(false, now + 2 * day);
    EXPECT_TRUE(utils::rateDialog());
    answer(1);
    engine::clock::start(false, now + 9 * day);
    EXPECT_FALSE(utils::rateDialog());
}

class texts : public testing::Test {
protected:
    texts() { engine::files::use(engine::files::folder::resources, paths::resources); }

    static std::size_t count(const std::string& text, const char* part) {
        std::size_t found = 0;
        for (auto at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++found;
        return found;
    }
};

TEST_F(texts, are_translated_into_every_language) {
    int keys = 0;
    for (const auto& file : std::filesystem::directory_iterator(paths::sources + "/data/texts")) {
        const auto sheet = json::parse(std::ifstream(file.path()));
        for (const auto& [group, entries] : sheet.items()) {
            for (const auto& [key, translations] : entries.items()) {
                ++keys;
                const std::string english = translations["en"];
                if (translations.size() == 1) continue;  // it is new, and English until the translators have had it
                for (const auto& language : def_languages()) {
                    const auto text = translations.value(language.code, "");
                    EXPECT_FALSE(text.empty()) << group << "/" << key << ": " << language.name_english;
                    EXPECT_EQ(count(text, "%s"), count(english, "%s")) << group << "/" << key << ": " << text;
                }
                EXPECT_EQ(translations.size(), def_languages().size()) << group << "/" << key;
            }
        }
    }
    EXPECT_GT(keys, 100);
}

TEST_F(texts, take_values_and_show_what_is_missing) {
    session.language_index = 1;
    tavrin_settings.debug = false;
    EXPECT_EQ(utils::get_text("rent_text", "biology_box", 8), "Use everything in it for 8 hours!");
    EXPECT_EQ(utils::get_text("rent_text", "biology_box"), "Use everything in it for %s hours!");
    EXPECT_EQ(utils::get_text("yes", "alerts"), "Yes");
    EXPECT_EQ(utils::get_text("yes", "settings"), "");
    tavrin_settings.debug = true;
    EXPECT_EQ(utils::get_text("yes", "settings"), "-- yes --");
    tavrin_settings.debug = false;
}

}  // namespace
