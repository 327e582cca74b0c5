// Bodies in a walled world.
#include "engine/physics.hpp"

#include <cmath>

#include <gtest/gtest.h>

namespace {

using engine::physics_body, engine::physics_world, engine::point;

struct thing : engine::mortal {};

TEST(physics, springs_draw_bodies_but_not_through_walls) {
    thing owner;
    physics_world world;
    world.add_wall({{-100, -100}, {100, -100}, {100, 100}, {-100, 100}});
    physics_body body(world, owner, {0, 0}, 20);
    body.set_spring(2);
    // The walls stand 100 from the middle and the body reaches 20 around its place, so a target of
    // 500 ends at 100 - 20 = 80. The second pull starts where the first one ended.
    for (const auto& [target, end] : {std::pair<point, point>{{50, 0}, {50, 0}}, {{500, 0}, {80, 0}}}) {
        body.draw_to(target);
        for (int i = 0; i < 300; ++i) world.step();
        EXPECT_NEAR(body.place().x, end.x, 2);
        EXPECT_NEAR(body.place().y, end.y, 1);
    }
}

TEST(physics, tells_who_touches_whom) {
    thing left, right, far;
    physics_world world;
    physics_body one(world, left, {0, 0}, 20), other(world, right, {60, 0}, 20), third(world, far, {0, 300}, 20);
    world.step();
    EXPECT_TRUE(world.touching().empty());
    other.set_spring(2);
    other.draw_to({0, 0});
    // Stops at the first touch, with 60 steps as the limit should none come.
    for (int i = 0; i < 60 && world.touching().empty(); ++i) world.step();
    const auto pairs = world.touching();
    ASSERT_EQ(pairs.size(), 1u);
    // Either body may be named first, so the test only rules out the distant one.
    EXPECT_NE(&pairs[0].first, &far);
    EXPECT_NE(&pairs[0].second, &far);
    EXPECT_GT(std::hypot(one.place().x - other.place().x, one.place().y - other.place().y), 30);
}

TEST(physics, a_body_may_outlive_its_world) {
    thing owner;
    auto world = std::make_unique<physics_world>();
    physics_body body(*world, owner, {7, 8}, 20);
    // The body is destroyed after its world here, and until then it must still know its place.
    world.reset();
    EXPECT_EQ(body.place().x, 7);
}

}  // namespace
