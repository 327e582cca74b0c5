/*
 * Checks the geometry around a figure: cutting triangles by an outline, hitting bounding boxes and
 * moving vertices with effects. The first two share a skeleton whose one bone stands at x 10, so
 * an outline forgotten in its local place gives wrong numbers. The effects get plain vertices and
 * take no more than the figure's position from it.
 */
#include "tests/skeleton/figure.hpp"

#include "skeleton/skeleton_bounds.hpp"
#include "skeleton/vertex_effect.hpp"

namespace skeletal {
namespace {

// A figure whose slot holds a clipping outline or a bounding box with the given corners.
skeleton with_outline(const char* type, const std::string& corners, int count) {
    // The count is that of corners, not of numbers, and must match the list. The end slot matters
    // to clipping outlines alone.
    std::string outline = "{'type': '" + std::string(type) + "', 'end': 'last', 'vertexCount': " +
                          std::to_string(count) + ", 'vertices': [" + corners + "]}";
    skeleton pose(read(R"({'bones': [{'name': 'body', 'x': 10}],
        'slots': [{'name': 'hole', 'bone': 'body', 'attachment': 'hole'}, {'name': 'last', 'bone': 'body'}],
        'skins': [{'name': 'default', 'attachments': {'hole': {'hole': )" + outline + "}}}]}"));
    pose.updateWorldTransform();
    return pose;
}

// The area is what should be left of a square of 100.
struct clip_case {
    const char* corners;
    int count;
    float area;
};

class clipping : public testing::TestWithParam<clip_case> {};

TEST_P(clipping, leaves_what_lies_inside) {
    const auto& [corners, count, area] = GetParam();
    skeleton pose = with_outline("clipping", corners, count);
    skeleton_clipping clip;
    clip.start(pose, 0, *pose.slots[0].attachment);
    // Two triangles make a square from 10, 0 to 20, 10; each place on the page is a tenth of the place.
    vertex square[] = {{{10, 0}, {1, 0}}, {{20, 0}, {2, 0}}, {{20, 10}, {2, 1}}, {{10, 10}, {1, 1}}};
    // Adds up signed areas, so parts that overlap, are missing or turn the other way round than
    // their triangle all change the sum.
    float left = 0;
    for (auto [a, b, c] : {std::array{0, 1, 2}, std::array{2, 3, 0}}) {
        clip.cut({square[a], square[b], square[c]}, [&](const std::vector<vertex>& part) {
            for (std::size_t i = 0; i < part.size(); ++i) {
                left += cross(part[i].place, part[(i + 1) % part.size()].place) / 2;
                // Corners made by the cut need a place on the page too, in proportion to where
                // they lie.
                EXPECT_THAT(part[i].on_page, near(part[i].place.x / 10, part[i].place.y / 10));
            }
        });
    }
    EXPECT_NEAR(left, area, 1e-3f);
    // Slot 0 holds the outline itself; the cutting goes on until the slot it names as its end,
    // which is slot 1.
    clip.end(0);
    EXPECT_TRUE(clip.active());
    clip.end(1);
    EXPECT_FALSE(clip.active());
}

// The bone moves outlines by 10: the one from -5 to 5 covers 5 to 15 and leaves 5 by 5. The notch
// takes a triangle of 25 away, and the C lacks 8 by 6, which leaves 52.
INSTANTIATE_TEST_SUITE_P(outlines, clipping, testing::Values(
    clip_case{"0,0, 10,0, 10,10, 0,10", 4, 100}, clip_case{"0,10, 10,10, 10,0, 0,0", 4, 100},  // either way round
    clip_case{"-5,-5, 5,-5, 5,5, -5,5", 4, 25}, clip_case{"20,0, 30,0, 30,10", 3, 0},
    clip_case{"0,0, 10,0, 10,10, 5,5, 0,10", 5, 75},                      // a notch
    clip_case{"0,0, 10,0, 10,2, 2,2, 2,8, 10,8, 10,10, 0,10", 8, 52}));  // a C

TEST(bounds, follow_the_figure) {
    skeleton pose = with_outline("boundingbox", "0,0, 10,0, 10,10, 5,5, 0,10", 5);
    skeleton_bounds bounds;
    bounds.update(pose);
    ASSERT_EQ(bounds.boxes.size(), 1u);
    EXPECT_THAT(bounds.min, near(10, 0));
    EXPECT_THAT(bounds.max, near(20, 10));
    // Lies at 2, 6 in the outline, where the notch begins at 8. The next place is within min and
    // max, so those alone are not enough to decide.
    EXPECT_EQ(bounds.hit({12, 6}), &bounds.boxes[0]);
    EXPECT_FALSE(bounds.hit({15, 8}));  // in the notch
    pose.attach(0, "");
    bounds.update(pose);
    EXPECT_TRUE(bounds.boxes.empty());
    EXPECT_FALSE(bounds.hit({12, 6}));
}

TEST(effects, move_vertices) {
    skeleton pose = with_outline("boundingbox", "0,0, 1,0, 1,1", 3);
    pose.x = 100;
    swirl_effect swirl(10, [](float share) { return share; });
    // The centre is relative to the figure, so it lies at 105, 0. Halfway to the radius of 10 a
    // vertex turns by half of 90 degrees, at 11 it stays, and in the very centre the missing
    // direction must do no harm.
    swirl.angle = 90, swirl.centre = {5, 0};
    swirl.begin(pose);
    vertex inside{{110, 0}, {}}, outside{{116, 0}, {}}, middle{{105, 0}, {}};
    for (vertex* each : {&inside, &outside, &middle}) swirl.transform(*each);
    EXPECT_THAT(inside.place, near(105 + 3.5355f, 3.5355f));
    EXPECT_THAT(outside.place, near(116, 0));
    EXPECT_THAT(middle.place, near(105, 0));
    // Chance is replaced by its upper limit, so the vertex moves by exactly 1 and 2.
    jitter_effect jitter(1, 2, [](float, float high) { return high; });
    jitter.transform(outside);
    EXPECT_THAT(outside.place, near(117, 2));
}

}  // namespace
}  // namespace skeletal
