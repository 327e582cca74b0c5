/*
 * Plans falls between two points and compares the times of rise, fall and sideways movement, and
 * the highest point, with expected values. Smaller y is higher: the last case starts at -100 and
 * still rises to -117.7 before it comes down.
 */
#include "game/rooms/falls.hpp"

#include <gtest/gtest.h>

TEST(a_fall, takes_the_time_of_its_way) {
    struct {
        const char* what;
        engine::point from;
        double rise, fall, side;
        float apex;
    } cases[] = {
        {"from high above, two bounces", {0, -100}, 0, 455, 136.5, -100},
        {"from the middle, one bounce", {0, -50}, 0, 353, 106, -50},
        {"a small drop", {0, -5}, 0, 222, 66.5, -5},
        {"where it stands it hops", {0, 0}, 47.4, 455, 184, -2},
        {"a long way aside makes it hop", {-400, -100}, 363.5, 455, 500, -117.7f},
    };
    for (const auto& c : cases) {
        // The last argument is true when the start lies above the landing place; the case that
        // starts at 0 passes false.
        const fall_plan plan = plan_fall(c.from, {0, 0}, c.from.y < 0);
        EXPECT_NEAR(plan.rise, c.rise, 1) << c.what;
        EXPECT_NEAR(plan.fall, c.fall, 1) << c.what;
        EXPECT_NEAR(plan.side, c.side, 1) << c.what;
        EXPECT_NEAR(plan.apex, c.apex, 0.1) << c.what;
    }
}
