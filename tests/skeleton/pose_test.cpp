/*
 * Builds small skeletons from JSON, has updateWorldTransform work out their poses and compares
 * axes, points and angles with values worked out by hand. One table checks what a bone inherits
 * from its parent; three more, for IK, transform and path constraints, share a single test that
 * looks at the last bone only. The macros are pieces of JSON that join as neighbouring string
 * literals, so their commas and brackets have to fit together.
 */
#include "tests/skeleton/figure.hpp"

namespace skeletal {
namespace {

// ---- what a bone takes over from its parent ----

struct inherit_case {
    // Both are the inside of a JSON object without its braces. The test puts them after a comma,
    // so neither may be empty.
    const char *parent, *child;
    vec2 x_axis, y_axis;
};

class inheriting : public testing::TestWithParam<inherit_case> {};

TEST_P(inheriting, axes) {
    const auto& [parent, child, x_axis, y_axis] = GetParam();
    // The child sits at x = 1 in a parent at 0, 0, so its origin must land on the end of the
    // parent's x axis, such as (0, 2) for turned_and_long.
    skeleton pose(read("{'bones': [{'name': 'parent', " + std::string(parent) + "}, " +
                       "{'name': 'child', 'parent': 'parent', 'x': 1, " + child + "}]}"));
    pose.updateWorldTransform();
    EXPECT_THAT(pose.bones[1].world.x_axis, near(x_axis.x, x_axis.y));
    EXPECT_THAT(pose.bones[1].world.y_axis, near(y_axis.x, y_axis.y));
    vec2 origin = pose.bones[0].world.x_axis;  // the place is always the parent's affair
    EXPECT_THAT(pose.bones[1].world.origin, near(origin.x, origin.y));
}

constexpr const char *turned_and_long = "'rotation': 90, 'scaleX': 2", *mirrored = "'scaleY': -1";

// With noScale the parent's turn stays but its length goes: a child with scaleX 3 and shearY -45
// gets (0, 3) and a y axis at 90 + 90 - 45 = 135 degrees. noScale also keeps a mirrored parent's
// flip, which noScaleOrReflection undoes. The last parent has an x axis of length 0, so there is
// no direction to take a rotation from, and still the result must be finite.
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

// The skeleton's own scale comes on top of the bones: the root lands at 10 - 3 = 7 and -2 * 4 =
// -8. It reaches the hand in spite of noScale, so (0.866, 0.5) becomes (-0.866, -1).
TEST(skeleton, is_mirrored_and_placed_as_a_whole) {
    skeleton pose(read(R"({'bones': [{'name': 'root', 'x': 3, 'y': 4},
                                     {'name': 'hand', 'parent': 'root', 'rotation': 30, 'transform': 'noScale'}]})"));
    pose.x = 10, pose.x_scale = -1, pose.y_scale = -2;
    // The second pass must give the same pose, so nothing may pile up from one update to the next.
    for (int again = 0; again < 2; ++again) pose.updateWorldTransform();
    EXPECT_THAT(pose.bones[0].world.origin, near(7, -8));
    EXPECT_THAT(pose.bones[1].world.x_axis, near(-0.866f, -1));
}

// ---- constraints: where the tip of the last bone comes to lie, and how it points ----

struct constraint_case {
    const char* name;
    vec2 tip;
    float pointing;
    // bones follows the root and has to end with the bone that is to be measured; constraint holds
    // the remaining members of the skeleton object.
    const char *bones, *constraint;
};

// GoogleTest finds this by argument-dependent lookup, so it has to stay in the namespace of
// constraint_case.
void PrintTo(const constraint_case& c, std::ostream* out) { *out << c.name; }

class constrained : public testing::TestWithParam<constraint_case> {};

TEST_P(constrained, tip) {
    const auto& with = GetParam();
    auto data = read("{'bones': [{'name': 'root'}, " + std::string(with.bones) + "], " + with.constraint + "}");
    skeleton pose(data);
    for (int again = 0; again < 2; ++again) pose.updateWorldTransform();
    const transform& last = pose.bones.back().world;
    // The end of the bone in the world, its scale included: a length of 10 at scale 2 ends 20 away
    // from the origin.
    EXPECT_THAT(last({data->bones.back().length, 0}), near(with.tip.x, with.tip.y, 0.01f));
    EXPECT_NEAR(shorter_way(angle(last.x_axis) - with.pointing), 0, 0.05f);
}

// TARGET ends in a comma and HAND starts with one, so that TARGET(...) ARM HAND is a complete list
// of bones.
#define TARGET(place) "{'name': 'target', 'parent': 'root', " place "}, "
#define ARM "{'name': 'arm', 'parent': 'root', 'length': 10}"
#define HAND ", {'name': 'hand', 'parent': 'arm', 'x': 10, 'length': 10}"
#define REACH(bones, more) "'ik': [{'name': 'reach', 'bones': [" bones "], 'target': 'target'" more "}]"

// An arm of 10 reaches a target at 20 by a scale of 2 if stretch is set, and one at 5 by a scale
// of 0.5 if compress is. Two bones reach (10, 10) with the joint at (10, 0) or, with bendPositive
// false, at (0, 10). With softness they stay bent near full reach: each leans 18.195 degrees off
// the line, and 2 * 10 * cos(18.195) = 19.
INSTANTIATE_TEST_SUITE_P(ik, constrained, testing::Values(
    constraint_case{"points", {0, 10}, 90, TARGET("'y': 20") ARM, REACH("'arm'", "")},
    constraint_case{"half way", {7.071f, 7.071f}, 45, TARGET("'y': 20") ARM, REACH("'arm'", ", 'mix': 0.5")},
    constraint_case{"off", {10, 0}, 0, TARGET("'y': 20") ARM, REACH("'arm'", ", 'mix': 0")},
    constraint_case{"stretches", {0, 20}, 90, TARGET("'y': 20") ARM, REACH("'arm'", ", 'stretch': true")},
    constraint_case{"doesn't shrink unasked", {0, 10}, 90,
                    TARGET("'y': 5") ARM, REACH("'arm'", ", 'stretch': true")},
    constraint_case{"shrinks", {0, 5}, 90,
                    TARGET("'y': 5") ARM, REACH("'arm'", ", 'compress': true, 'uniform': true")},
    constraint_case{"in a turned parent", {-10, 0}, 180,
                    "{'name': 'turned', 'parent': 'root', 'rotation': 50, 'scaleY': 2}, " TARGET("'x': -7, 'y': 0")
                    "{'name': 'arm', 'parent': 'turned', 'length': 10, 'transform': 'noScale'}",
                    REACH("'arm'", "")},
    constraint_case{"two bones, elbow down", {10, 10}, 90,
                    TARGET("'x': 10, 'y': 10") ARM HAND, REACH("'arm', 'hand'", "")},
    constraint_case{"two bones, elbow up", {10, 10}, 0,
                    TARGET("'x': 10, 'y': 10") ARM HAND, REACH("'arm', 'hand'", ", 'bendPositive': false")},
    constraint_case{"two bones, too far", {20, 0}, 0, TARGET("'x': 30") ARM HAND, REACH("'arm', 'hand'", "")},
    constraint_case{"two bones stretch", {0, 30}, 90,
                    TARGET("'x': 0, 'y': 30") ARM HAND, REACH("'arm', 'hand'", ", 'stretch': true")},
    constraint_case{"two bones, soft", {19, 0}, 18.195f,
                    TARGET("'x': 20") ARM HAND, REACH("'arm', 'hand'", ", 'softness': 4")},
    constraint_case{"two bones, a bent joint", {9, -5}, 20.71f,
                    TARGET("'x': 9, 'y': -5") ARM ", {'name': 'hand', 'parent': 'arm', 'x': 8, 'y': 3, 'length': 10}",
                    REACH("'arm', 'hand'", "")}));

#define BONE "{'name': 'bone', 'parent': 'root', 'x': 1, 'y': 2, 'length': 10}"
#define LEAD TARGET("'x': 5, 'rotation': 90, 'scaleX': 2")
#define FOLLOW(more) "'transform': [{'name': 'follow', 'bones': ['bone'], 'target': 'target'" more "}]"

// Taking over everything puts the bone at (5, 0) with the x axis (0, 2), so its tip is at (5, 20).
// An offset counts in the target's space: x = 1 there means 2 upwards here. A scale offset is
// added: 2 + 1 = 3, and the tip lies at 1 + 30 = 31. With relative, the target's values come on
// top of the bone's own.
INSTANTIATE_TEST_SUITE_P(transform, constrained, testing::Values(
    constraint_case{"takes over everything", {5, 20}, 90, LEAD BONE, FOLLOW("")},
    constraint_case{"half of the turn", {8.071f, 9.071f}, 45,
                    LEAD BONE, FOLLOW(", 'rotateMix': 0.5, 'translateMix': 0, 'scaleMix': 0, 'shearMix': 0")},
    constraint_case{"the place alone, with an offset", {15, 2}, 0,
                    LEAD BONE, FOLLOW(", 'x': 1, 'rotateMix': 0, 'scaleMix': 0, 'shearMix': 0")},
    constraint_case{"the size alone", {31, 2}, 0,
                    LEAD BONE, FOLLOW(", 'scaleX': 1, 'rotateMix': 0, 'translateMix': 0, 'shearMix': 0")},
    constraint_case{"relative", {6 + 8.66f, 2 + 5}, 30,
                    LEAD BONE, FOLLOW(", 'relative': true, 'scaleMix': 0, 'rotation': -60")},
    constraint_case{"own values", {-20, 5}, 180,
                    "{'name': 'turned', 'parent': 'root', 'rotation': 90}, " LEAD
                    "{'name': 'bone', 'parent': 'turned', 'x': 1, 'length': 10}",
                    FOLLOW(", 'local': true")},
    constraint_case{"own values, relative", {6, 22}, 90, LEAD BONE, FOLLOW(", 'local': true, 'relative': true")},
    constraint_case{"what hangs on the bone follows", {5, 11}, 90,
                    LEAD BONE ", {'name': 'end', 'parent': 'bone', 'x': 10, 'length': 1}", FOLLOW(", 'scaleMix': 0")}));

// Two straight paths from 0 to 30, one with a slow start, and the sides of a square.
#define WAY(path) "'slots': [{'name': 'way', 'bone': 'root', 'attachment': 'way'}], 'skins': [{'name': 'default'," \
    "'attachments': {'way': {'way': {'type': 'path', " path "}}}}], "
#define STRAIGHT WAY("'vertexCount': 6, 'lengths': [30, 30], 'vertices': [-10,0, 0,0, 10,0, 20,0, 30,0, 40,0]")
// Both handles between the ends lie on the start, so at half time the curve has come only 0.5 *
// 0.5 * 0.5 * 30 = 3.75 far.
#define SLOW WAY("'vertexCount': 6, 'lengths': [30, 30], 'vertices': [0,0, 0,0, 0,0, 0,0, 30,0, 40,0]," \
    "'constantSpeed': false")
#define ROUND WAY("'closed': true, 'vertexCount': 12, 'lengths': [10, 20, 30, 40]," \
    "'vertices': [0,3, 0,0, 3,0, 7,0, 10,0, 10,3, 10,7, 10,10, 7,10, 3,10, 0,10, 0,7]")
#define CHAIN "{'name': 'a', 'parent': 'root', 'length': 4}, {'name': 'b', 'parent': 'a', 'x': 4, 'length': 4}"
#define WALK(bones, more) "'path': [{'name': 'walk', 'bones': [" bones "], 'target': 'way'" more "}]"

// Position 0.2 of the square is 8 along; b follows at 8 + 4 = 12, which is (10, 2), and ends at
// (10, 6). In chain mode a bone points at the next place instead of along the way: a at (7, 0)
// aims at (10, 1) but keeps its length of 4, so b starts off the path. chainScale stretches a from
// 4 to 6 instead, and b starts on the path.
INSTANTIATE_TEST_SUITE_P(path, constrained, testing::Values(
    constraint_case{"half way", {25, 0}, 0, BONE, STRAIGHT WALK("'bone'", ", 'position': 0.5")},
    constraint_case{"half way in time", {13.75f, 0}, 0, BONE, SLOW WALK("'bone'", ", 'position': 0.5")},
    constraint_case{"a fixed place, past the end", {43, 0}, 0,
                    BONE, STRAIGHT WALK("'bone'", ", 'position': 33, 'positionMode': 'fixed'")},
    constraint_case{"turned off the way", {15, 10}, 90,
                    BONE, STRAIGHT WALK("'bone'", ", 'position': 0.5, 'rotation': 90")},
    constraint_case{"the place alone", {15, 10}, 90,
                    "{'name': 'bone', 'parent': 'root', 'rotation': 90, 'length': 10}",
                    STRAIGHT WALK("'bone'", ", 'position': 0.5, 'rotateMix': 0")},
    constraint_case{"one after the other", {10, 0}, 0, CHAIN, STRAIGHT WALK("'a', 'b'", ", 'spacing': 2")},
    constraint_case{"in fixed steps", {11, 0}, 0,
                    CHAIN, STRAIGHT WALK("'a', 'b'", ", 'spacing': 7, 'spacingMode': 'fixed'")},
    constraint_case{"in shares of the way", {19, 0}, 0,
                    CHAIN, STRAIGHT WALK("'a', 'b'", ", 'spacing': 0.5, 'spacingMode': 'percent'")},
    constraint_case{"around a corner", {10, 6}, 90, CHAIN, ROUND WALK("'a', 'b'", ", 'position': 0.2")},
    constraint_case{"a closed way goes on", {15, 0}, 0, BONE, ROUND WALK("'bone'", ", 'position': 1.125")},
    constraint_case{"a chain cuts the corner", {9.963f, 5.177f}, 102.02f,
                    CHAIN, ROUND WALK("'a', 'b'", ", 'position': 0.175, 'rotateMode': 'chain'")},
    constraint_case{"a chain that is stretched", {8, 10}, 116.57f,
                    CHAIN, ROUND WALK("'a', 'b'", ", 'position': 0.25, 'spacing': 2, 'rotateMode': 'chainScale'")}));

}  // namespace
}  // namespace skeletal
