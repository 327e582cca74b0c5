/*
 * Turns JSON records of bounds into boxes around a placed rectangle and compares the edges.
 * Further tests check that one named part serves heroes and things alike, and that an area with
 * slanting sides is measured at a given height.
 */
#include "game/rooms/control_bounds.hpp"

#include <gtest/gtest.h>

#include "engine/display/picture.hpp"

using engine::json;

TEST(bounds, are_read_in_all_their_forms) {
    engine::rectangle thing(40, 20);   // from -20, -10 to 20, 10
    thing.x = 100, thing.y = 50;
    // Plain numbers count from the thing's place, so xMin -5 at x 100 gives 95. Four corners give
    // the box around them. An offset is added to the thing's own edge: 40 + 8 = 48, while 40 + 100
    // stops at the bottom, 60. With a column, a polygon is cut there: at 5 the slanting side has
    // reached 10, hence 60.
    struct {
        const char* record;
        std::optional<float> column;
        engine::box box;
    } cases[] = {
        {R"({"xMin": -5, "xMax": 5, "yMin": -2, "yMax": 0})", {}, {95, 48, 105, 50}},
        {R"({"x1": -5, "y1": -9, "x2": -8, "y2": 1, "x3": 8, "y3": 2, "x4": 5, "y4": -7})", {}, {92, 41, 108, 52}},
        {R"({"offset": {"yMin": 8}})", {}, {80, 48, 120, 60}},
        {R"({"offset": {"yMin": 100}})", {}, {80, 60, 120, 60}},  // top and bottom never change places
        {R"({"polygon": [{"x": 0, "y": 0}, {"x": 10, "y": 0}, {"x": 10, "y": 20}]})", 5, {100, 50, 110, 60}},
        {R"({})", {}, {80, 40, 120, 60}},
    };
    for (const auto& c : cases) {
        const engine::box box = control_bounds::from_json(json::parse(c.record)).measure(thing, c.column).box;
        EXPECT_NEAR(box.x_min, c.box.x_min, 0.01) << c.record;
        EXPECT_NEAR(box.y_min, c.box.y_min, 0.01) << c.record;
        EXPECT_NEAR(box.x_max, c.box.x_max, 0.01) << c.record;
        EXPECT_NEAR(box.y_max, c.box.y_max, 0.01) << c.record;
    }
}

TEST(bounds, for_heroes_and_things_are_measured_on_the_same_part) {
    item_controls controls;
    controls.set("obstacle_bounds", json::parse(R"({"item": "top", "items": {"yMax": 5}, "char": {"yMax": 9}})"));
    EXPECT_EQ(controls.obstacle_bounds_items->item, "top");
    EXPECT_EQ(controls.obstacle_bounds_char->item, "top");
}

TEST(bounds, may_have_slanting_sides) {
    // The left side runs from x 10 to 0 over a height of 100, so halfway down it is at 5. A point
    // on the side counts as inside.
    const area trapezium({10, 0}, {0, 100}, {50, 100}, {40, 0});
    EXPECT_EQ(trapezium.left_at(50), 5);
    EXPECT_EQ(trapezium.right_at(50), 45);
    EXPECT_TRUE(trapezium.contains({5, 50}));
    EXPECT_FALSE(trapezium.contains({4, 50}));
    EXPECT_FALSE(trapezium.contains({20, 101}));
}
