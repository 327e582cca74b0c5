// Who is asked for an ad, in which order.
#include "game/lib_ads/waterfall.hpp"

#include <gtest/gtest.h>

namespace {

// Plays the mediator's part for a waterfall, with ad units made in memory and a clock that the
// test moves. order() asks for the next unit, reports whether it had an ad and, if so, that it was
// shown, and writes the course down as a string: a name for a show, a name in brackets for a
// refusal, "|" where nobody was left. The tests compare that string with the expected one.
class a_waterfall : public testing::Test {
protected:
    static ad_hook unit(const char* provider, double priority, engine::json more = {}) {
        // The four fields here win over the same ones in `more`, which is meant for extras such as
        // "cap", "mid" or "fpe".
        more.update({{"p", provider}, {"pid", "x"}, {"ty", "interstitial"}, {"pr", priority}});
        return ad_hook(more);
    }
    // Everybody asked has an ad, but those in `failing`, and each is shown at once; "|" is the end of a cycle.
    std::string order(waterfall& ads, int steps) {
        std::string shown;
        // A step of 100 is longer than the retry time of 60, so who refused in one step may be
        // asked again in the next, and the cycle alone sets the order.
        for (; steps > 0; --steps, now += 100) {
            const ad_hook* const hook = ads.next({.can_load = [](const ad_hook& one) { return one.provider != "absent"; },
                                                  .now = now, .no_fill_retry_time = 60});
            if (!hook) {
                shown += '|';
                continue;
            }
            const std::string provider = hook->provider;
            // Looks for a part of a string: "ab" makes both a and b fail, but "tavrin" would make
            // a fail as well.
            const bool filled = failing.find(provider) == failing.npos;
            shown += filled ? provider : "(" + provider + ")";
            ads.answered(filled, now);
            if (!filled) continue;
            ads.shown();
            ads.displayed(provider);
        }
        return shown;
    }
    std::string failing;
    std::int64_t now = 1'700'000'000;
};

TEST_F(a_waterfall, asks_everybody_up_to_his_cap_by_priority) {
    waterfall ads;
    ads.fill({unit("b", 2, {{"cap", "2"}}), unit("absent", 1), unit("a", 1), unit("c", 3)});
    // Without a cap a has one show, b has two, "absent" can't load and is left out, then c; the
    // fifth step finds nobody, and the sixth begins again with a.
    EXPECT_EQ(order(ads, 6), "abbc|a");
    EXPECT_TRUE(ads.cap_reached());

    ads.fill({unit("a", 1, {{"mid", 7}}), unit("b", 2, {{"mid", 7}}), unit("c", 3)});
    EXPECT_EQ(order(ads, 4), "ac|a");  // a and b share their count

    failing = "abc";
    ads.fill({unit("a", 1), unit("b", 2)});
    // A refusal also ends a unit's turn, so a isn't asked again before the cycle is over.
    EXPECT_EQ(order(ads, 4), "(a)(b)|(a)");
    EXPECT_FALSE(ads.cap_reached());
}

TEST_F(a_waterfall, passes_over_who_had_nothing_a_moment_ago) {
    waterfall ads;
    ads.fill({unit("a", 1)});
    const auto asked = [&] { return ads.next({.can_load = [](const ad_hook&) { return true; }, .now = now, .no_fill_retry_time = 60}); };
    ASSERT_TRUE(asked());
    ads.answered(false, now);
    // The rest ends exactly at the retry time: after 59 he is still passed over, after 60 he is
    // asked.
    now += 59;
    EXPECT_FALSE(asked());
    now += 1;
    EXPECT_TRUE(asked());
}

TEST_F(a_waterfall, puts_off_who_would_show_twice_in_a_row) {
    waterfall ads;
    ads.fill({unit("a", 1), unit("a", 2, {{"fpe", 1}}), unit("b", 3)});
    // The second a has to wait until b has been shown between the two.
    EXPECT_EQ(order(ads, 5), "aba|a");
}

TEST_F(a_waterfall, gives_the_house_its_place_by_count) {
    waterfall ads(waterfall::house_ads::by_count);
    ads.fill({unit("a", 1), unit("tavrin", 2), unit("b", 3)});
    EXPECT_EQ(order(ads, 5), "atavrinb|a");

    failing = "ab";  // then house ads fill any place
    ads.fill({unit("a", 1), unit("b", 2), unit("tavrin", 3)});
    // The house comes after two failed rounds of the others here, while below, as an ordinary
    // unit, it follows the first.
    EXPECT_EQ(order(ads, 5), "(a)(b)(a)(b)tavrin");

    ads.xp_counted_mode = false;  // they are ordinary ones
    ads.fill({unit("a", 1), unit("b", 2), unit("tavrin", 3), unit("tavrin", 4, {{"fpe", 1}})});
    EXPECT_EQ(order(ads, 6), "(a)(b)tavrin(a)(b)tavrin");
    ads.xp_counted_mode = true;

    failing = "ab tavrin";  // a second cycle, then a rest
    ads.fill({unit("tavrin", 1), unit("a", 2)});
    EXPECT_EQ(order(ads, 6), "(tavrin)(a)(tavrin)(a)|(tavrin)");
}

}  // namespace
