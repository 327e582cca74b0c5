#include "tests/skeleton/figure.hpp"

namespace skeletal {
namespace {

// ---- what a bone takes over from its parent ----

struct inherit_case {
    const char *parent, *child;
    vec2 x_axis, y_axis;
};

class inheriting : public testing::TestWithParam<inherit_case> {};

TEST_P(inheriting, axes) {
    const auto& [parent, child, x_axis, y_axis] = GetParam();
    skeleton pose(read("{'bones': [{'name': 'parent', " + std::string(parent) + "}, {'name': 'child', 'parent': 'parent', 'x': 1, " + child + "}]}"));
    pose.updateWorldTransform();
    EXPECT_THAT(pose.bones[1].world.x_axis, near(x_axis.x, x_axis.y));
    EXPECT_THAT(pose.bones[1].world.y_axis, near(y_axis.x, y_axis.y));
    vec2 origin = pose.bones[0].world.x_axis;  // the place is always the parent's affair
    EXPECT_THAT(pose.bones[1].world.origin, near(origin.x, origin.y));
}

constexpr const char *turned_and_long = "'rotation': 90, 'scaleX': 2", *mirrored = "'scaleY': -1";

INSTANTIATE_TEST_SUITE_P(poses, inheriting, testing::Values(
    inherit_case{turned_and_long, "'rotation': 0", {0, 2}, {-1, 0}},
    inherit_case{turned_and_long, "'transform': 'onlyTranslation'", {1, 0}, {0, 1}},
    inherit_case{turned_and_long, "'transform': 'noRotationOrReflection'", {1, 0}, {0, 2}},
    inherit_case{turned_and_long, "'transform': 'noScale'", {0, 1}, {-1, 0}},
    inherit_case{turned_and_long, "'transform': 'noScale', 'scaleX': 3, 'shearY': -45", {0, 3}, {-0.7071f, 0.7071f}},
    inherit_case{mirrored, "'rotation': 30", {0.866f, -0.5f}, {-0.5f, -0.866f}},
    inherit_case{mirrored, "'rotation': 30, 'transform': 'noScale'", {0.866f, -0.5f}, {-0.5f, -0.866f}},
    inherit_case{mirrored, "'rotation': 30, 'transform': 'noScaleOrReflection'", {0.866f, -0.5f}, {0.5f, 0.866f}},
    inherit_case{mirrored, "'rotation': 30, 'transform': 'noRotationOrReflection'", {0.866f, 0.5f}, {-0.5f, 0.866f}},
    inherit_case{"'scaleX': 0, 'scaleY': 2", "'transform': 'noRotationOrReflection'", {0, 0}, {0, 2}}));

TEST(skeleton, is_mirrored_and_placed_as_a_whole) {
    skeleton pose(read("{'bones': [{'name': 'root', 'x': 3, 'y': 4}, {'name': 'hand', 'parent': 'root', 'rotation': 30, 'transform': 'noScale'}]}"));
    pose.x = 10, pose.x_scale = -1, pose.y_scale = -2;
    for (int again = 0; again < 2; ++again) pose.updateWorldTransform();
    EXPECT_THAT(pose.bones[0].world.origin, near(7, -8));
    EXPECT_THAT(pose.bones[1].world.x_axis, near(-0.866f, -1));
}

// ---- constraints: where the tip of the last bone comes to lie, and how it points ----

struct constraint_case {
    const char *name, *bones, *constraint;
    vec2 tip;
    float pointing;
};

void PrintTo(const constraint_case& c, std::ostream* out) { *out << c.name; }

class constrained : public testing::TestWithParam<constraint_case> {};

TEST_P(constrained, tip) {
    const auto& with = GetParam();
    auto data = read("{'bones': [{'name': 'root'}, " + std::string(with.bones) + "], " + with.constraint + "}");
    skeleton pose(data);
    for (int again = 0; again < 2; ++again) pose.updateWorldTransform();
    const transform& last = pose.bones.back().world;
    EXPECT_THAT(last({data->bones.back().length, 0}), near(with.tip.x, with.tip.y, 0.01f));
    EXPECT_NEAR(shorter_way(angle(last.x_axis) - with.pointing), 0, 0.05f);
}

#define TARGET(place) "{'name': 'target', 'parent': 'root', " place "}, "
#define ARM "{'name': 'arm', 'parent': 'root', 'length': 10}"
#define HAND ", {'name': 'hand', 'parent': 'arm', 'x': 10, 'length': 10}"
#define REACH(bones, more) "'ik': [{'name': 'reach', 'bones': [" bones "], 'target': 'target'" more "}]"

INSTANTIATE_TEST_SUITE_P(ik, constrained, testing::Values(
    constraint_case{"points", TARGET("'y': 20") ARM, REACH("'arm'", ""), {0, 10}, 90},
    constraint_case{"half way", TARGET("'y': 20") ARM, REACH("'arm'", ", 'mix': 0.5"), {7.071f, 7.071f}, 45},
    constraint_case{"off", TARGET("'y': 20") ARM, REACH("'arm'", ", 'mix': 0"), {10, 0}, 0},
    constraint_case{"stretches", TARGET("'y': 20") ARM, REACH("'arm'", ", 'stretch': true"), {0, 20}, 90},
    constraint_case{"doesn't shrink unasked", TARGET("'y': 5") ARM, REACH("'arm'", ", 'stretch': true"), {0, 10}, 90},
    constraint_case{"shrinks", TARGET("'y': 5") ARM, REACH("'arm'", ", 'compress': true, 'uniform': true"), {0, 5}, 90},
    constraint_case{"in a turned parent", "{'name': 'turned', 'parent': 'root', 'rotation': 50, 'scaleY': 2}, " TARGET("'x': -7, 'y': 0")
                    "{'name': 'arm', 'parent': 'turned', 'length': 10, 'transform': 'noScale'}", REACH("'arm'", ""), {-10, 0}, 180},
    constraint_case{"two bones, elbow down", TARGET("'x': 10, 'y': 10") ARM HAND, REACH("'arm', 'hand'", ""), {10, 10}, 90},
    constraint_case{"two bones, elbow up", TARGET("'x': 10, 'y': 10") ARM HAND, REACH("'arm', 'hand'", ", 'bendPositive': false"), {10, 10}, 0},
    constraint_case{"two bones, too far", TARGET("'x': 30") ARM HAND, REACH("'arm', 'hand'", ""), {20, 0}, 0},
    constraint_case{"two bones stretch", TARGET("'x': 0, 'y': 30") ARM HAND, REACH("'arm', 'hand'", ", 'stretch': true"), {0, 30}, 90},
    constraint_case{"two bones, soft", TARGET("'x': 20") ARM HAND, REACH("'arm', 'hand'", ", 'softness': 4"), {19, 0}, -18.195f + 36.39f},
    constraint_case{"two bones, a bent joint", TARGET("'x': 9, 'y': -5") ARM ", {'name': 'hand', 'parent': 'arm', 'x': 8, 'y': 3, 'length': 10}",
                    REACH("'arm', 'hand'", ""), {9, -5}, 20.71f}));

#define BONE "{'name': 'bone', 'parent': 'root', 'x': 1, 'y': 2, 'length': 10}"
#define LEAD TARGET("'x': 5, 'rotation': 90, 'scaleX': 2")
#define FOLLOW(more) "'transform': [{'name': 'follow', 'bones': ['bone'], 'target': 'target'" more "}]"

INSTANTIATE_TEST_SUITE_P(transform, constrained, testing::Values(
    constraint_case{"takes over everything", LEAD BONE, FOLLOW(""), {5, 20}, 90},
    constraint_case{"half of the turn", LEAD BONE, FOLLOW(", 'rotateMix': 0.5, 'translateMix': 0, 'scaleMix': 0, 'shearMix': 0"), {8.071f, 9.071f}, 45},
    constraint_case{"the place alone, with an offset", LEAD BONE, FOLLOW(", 'x': 1, 'rotateMix': 0, 'scaleMix': 0, 'shearMix': 0"), {15, 2}, 0},
    constraint_case{"the size alone", LEAD BONE, FOLLOW(", 'scaleX': 1, 'rotateMix': 0, 'translateMix': 0, 'shearMix': 0"), {31, 2}, 0},
    constraint_case{"relative", LEAD BONE, FOLLOW(", 'relative': true, 'scaleMix': 0, 'rotation': -60"), {6 + 8.66f, 2 + 5}, 30},
    constraint_case{"own values", "{'name': 'turned', 'parent': 'root', 'rotation': 90}, " LEAD
                    "{'name': 'bone', 'parent': 'turned', 'x': 1, 'length': 10}", FOLLOW(", 'local': true"), {-20, 5}, 180},
    constraint_case{"own values, relative", LEAD BONE, FOLLOW(", 'local': true, 'relative': true"), {6, 22}, 90},
    constraint_case{"what hangs on the bone follows", LEAD BONE ", {'name': 'end', 'parent': 'bone', 'x': 10, 'length': 1}", FOLLOW(", 'scaleMix': 0"), {5, 11}, 90}));

// A straight path from 0 to 30, and the corners of a square whose sides are straight.
#define STRAIGHT "'slots': [{'name': 'way', 'bone': 'root', 'attachment': 'way'}], 'skins': [{'name': 'default', 'attachments': {'way': {'way': \
    {'type': 'path', 'vertexCount': 6, 'lengths': [30, 30], 'vertices': [-10,0, 0,0, 10,0, 20,0, 30,0, 40,0]}}}}], "
#define ROUND "'slots': [{'name': 'way', 'bone': 'root', 'attachment': 'way'}], 'skins': [{'name': 'default', 'attachments': {'way': {'way': \
    {'type': 'path', 'closed': true, 'vertexCount': 12, 'lengths': [10, 20, 30, 40], \
     'vertices': [0,3, 0,0, 3,0, 7,0, 10,0, 10,3, 10,7, 10,10, 7,10, 3,10, 0,10, 0,7]}}}}], "
#define CHAIN "{'name': 'a', 'parent': 'root', 'length': 4}, {'name': 'b', 'parent': 'a', 'x': 4, 'length': 4}"
#define WALK(bones, more) "'path': [{'name': 'walk', 'bones': [" bones "], 'target': 'way'" more "}]"

INSTANTIATE_TEST_SUITE_P(path, constrained, testing::Values(
    constraint_case{"half way", BONE, STRAIGHT WALK("'bone'", ", 'position': 0.5"), {25, 0}, 0},
    constraint_case{"a fixed place, past the end", BONE, STRAIGHT WALK("'bone'", ", 'position': 33, 'positionMode': 'fixed'"), {43, 0}, 0},
    constraint_case{"turned off the way", BONE, STRAIGHT WALK("'bone'", ", 'position': 0.5, 'rotation': 90"), {15, 10}, 90},
    constraint_case{"the place alone", "{'name': 'bone', 'parent': 'root', 'rotation': 90, 'length': 10}", STRAIGHT WALK("'bone'", ", 'position': 0.5, 'rotateMix': 0"), {15, 10}, 90},
    constraint_case{"one after the other", CHAIN, STRAIGHT WALK("'a', 'b'", ", 'spacing': 2"), {10, 0}, 0},
    constraint_case{"in fixed steps", CHAIN, STRAIGHT WALK("'a', 'b'", ", 'spacing': 7, 'spacingMode': 'fixed'"), {11, 0}, 0},
    constraint_case{"in shares of the way", CHAIN, STRAIGHT WALK("'a', 'b'", ", 'spacing': 0.5, 'spacingMode': 'percent'"), {19, 0}, 0},
    constraint_case{"around a corner", CHAIN, ROUND WALK("'a', 'b'", ", 'position': 0.2"), {10, 6}, 90},
    constraint_case{"a closed way goes on", BONE, ROUND WALK("'bone'", ", 'position': 1.125"), {15, 0}, 0},
    constraint_case{"a chain cuts the corner", CHAIN, ROUND WALK("'a', 'b'", ", 'position': 0.175, 'rotateMode': 'chain'"), {9.963f, 5.177f}, 102.02f},
    constraint_case{"a chain that is stretched", CHAIN, ROUND WALK("'a', 'b'", ", 'position': 0.25, 'spacing': 2, 'rotateMode': 'chainScale'"), {8, 10}, 116.57f}));

}  // namespace
}  // namespace skeletal
