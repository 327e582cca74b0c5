/*
 * Draws objects into pixels and compares them with colours worked out by hand: tints, blending,
 * clipping, masks, effects, shapes, snapshots and files. Most tests build an object without a
 * stage, hand it to drawn with the size of the output, and read single pixels; the object's origin
 * lies in the middle of that output. Colours that come back are multiplied by their alpha. Where
 * speed is the point, the engine's count of draw calls is compared before and after a drawing.
 */
#include <png.h>

#include "engine/display/canvas.hpp"
#include "engine/display/mesh.hpp"
#include "engine/display/picture.hpp"
#include "engine/display/saved_image.hpp"
#include "engine/display/shapes.hpp"
#include "engine/guard.hpp"
#include "engine/stage.hpp"
#include "tests/engine/test_pictures.hpp"

using namespace engine;

namespace {

constexpr rgba nothing = {0, 0, 0, 0}, red = {1, 0, 0, 1}, white = {1, 1, 1, 1}, black = {0, 0, 0, 1};

// The tolerance is about three steps of a channel with 8 bits, which leaves room for rounding.
void expect_colour(const rgba& seen, const rgba& expected) {
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(seen[i], expected[i], 0.012f) << "part " << i;
}

// The counter keeps running, so the difference is taken. The output is 200 by 100; objects beyond
// that are out of sight.
int draw_calls_for(display_object& object) {
    const int before = engine::draw_calls();
    drawn(object, 200, 100);
    return engine::draw_calls() - before;
}

TEST(drawing, keeps_a_picture_as_it_is) {
    image picture("colours.png");
    EXPECT_EQ(picture.width(), 64);
    const auto as_it_is = [](float u, float v) { return test_pictures::colours.mixed(u, v); };
    EXPECT_EQ(differing(drawn(picture, 64, 48), as_it_is), 0);
    picture.rotation = 90;
    // After a quarter turn clockwise the upper left corner shows the former lower left one: (0, 0)
    // is taken from (0, 1).
    EXPECT_EQ(differing(drawn(picture, 48, 64), [&](float u, float v) { return as_it_is(v, 1 - u); }), 0);
    picture.rotation = 0, picture.x_scale = -1;
    EXPECT_EQ(differing(drawn(picture, 64, 48), [&](float u, float v) { return as_it_is(1 - u, v); }), 0);
}

TEST(drawing, multiplies_tints_and_alphas_down_the_tree) {
    group around;
    around.alpha = 0.5f;
    auto& picture = around.add<image>("white.png");
    picture.tint = {1, 0.5f, 0, 0.8f};
    // Red is 1 * 0.8 * 0.5 = 0.4 and green half of that; the alpha is 0.8 * 0.5 = 0.4.
    expect_colour(drawn(around, 8, 8).at(4, 4), {0.4f, 0.2f, 0, 0.4f});
    picture.visible = false;
    EXPECT_EQ(drawn(around, 8, 8).at(4, 4), nothing);
}

TEST(drawing, mixes_colours_by_the_blend_mode) {
    struct row {
        blend_mode mode;
        rgba mixed;
    };
    // The upper colour counts as (0.3, 0, 0, 0.5) once multiplied by its alpha. Red over 0.4 is
    // then 0.3 + 0.4 * 0.5 = 0.5 for normal, 0.3 + 0.4 for add, 0.3 * 0.4 + 0.4 * 0.5 = 0.32 for
    // multiply and 0.3 + 0.4 - 0.12 = 0.58 for screen; erase leaves 0.4 * 0.5 and halves the alpha
    // too.
    for (const auto& [mode, mixed] : {row{blend_mode::normal, {0.5f, 0.2f, 0.1f, 1}},
                                      row{blend_mode::add, {0.7f, 0.4f, 0.2f, 1}},
                                      row{blend_mode::multiply, {0.32f, 0.2f, 0.1f, 1}},
                                      row{blend_mode::screen, {0.58f, 0.4f, 0.2f, 1}},
                                      row{blend_mode::erase, {0.2f, 0.2f, 0.1f, 0.5f}}}) {
        SCOPED_TRACE(int(mode));
        group both;
        both.add<rectangle>(8, 8).tint = {0.4f, 0.4f, 0.2f, 1};
        auto& upper = both.add<rectangle>(8, 8);
        upper.tint = {0.6f, 0, 0, 0.5f}, upper.blend = mode;
        expect_colour(drawn(both, 4, 4).at(2, 2), mixed);
    }
}

TEST(drawing, needs_one_call_for_a_run_of_one_page) {
    group all;
    for (int i = 0; i < 500; ++i) {
        auto& picture = all.add<image>(i % 2 ? "red.png" : "colours.png");
        picture.rotation = float(i), picture.alpha = 0.5f, picture.blend = i % 3 ? blend_mode::normal : blend_mode::add;
    }
    // Neither the change of picture, nor turns, alphas and the change between normal and add may
    // break the run.
    EXPECT_EQ(draw_calls_for(all), 1);
    all.children()[250]->x = 1000;  // out of sight
    auto& coloured = static_cast<picture&>(*all.children()[100]);
    coloured.effect = effect("filter.grayscale");
    // The effect splits the run into what is before it, the picture itself and what is after it.
    // The picture out of sight adds no call.
    EXPECT_EQ(draw_calls_for(all), 3);
}

TEST(drawing, holds_more_than_one_buffer_takes) {
    group all;
    // The red picture comes last. Were it lost when a buffer is full, or drawn too early, the
    // middle would be black.
    for (int i = 0; i < 20'000; ++i) all.add<image>("white.png").tint = {0, 0, 0, 1};
    all.add<image>("red.png");
    EXPECT_EQ(drawn(all, 8, 8).at(4, 4), red);
}

TEST(drawing, clips_children_to_their_group) {
    group window;
    window.clip_size = point{20, 10};
    window.add<image>("white.png").set_scale(4);
    // Gives the alpha at an offset from the middle of the output, which is also the middle of the
    // window.
    const auto shown = [&](int x, int y) { return drawn(window, 64, 64).at(32 + x, 32 + y)[3]; };
    EXPECT_EQ(shown(9, 4), 1);
    // The clip reaches 10 to each side and 5 up and down, so the pixels starting at 10 and at 5
    // are the first ones outside.
    EXPECT_EQ(shown(10, 0), 0);
    EXPECT_EQ(shown(0, 5), 0);
    for (const float angle : {90.f, 45.f}) {  // along its long side, and across it
        window.rotation = angle;
        const float x = std::cos(angle * 3.14159f / 180), y = std::sin(angle * 3.14159f / 180);
        // (x, y) points along the turned long side: 8 lies within its 10, and 12 beyond. Across
        // it, 7 is beyond the 5.
        EXPECT_EQ(shown(int(8 * x), int(8 * y)), 1);
        EXPECT_EQ(shown(int(12 * x), int(12 * y)), 0);
        EXPECT_EQ(shown(int(-7 * y), int(7 * x)), 0);
    }
}

TEST(drawing, masks_with_masks_in_masks) {
    // Three times the left half: at 0 as it is, turned to be the upper half, and moved left by 4.
    group outer, *middle = &outer.add<group>();
    auto& picture = middle->add<image>("red.png");
    outer.mask = {"left_half.png"};
    middle->mask = {.picture = "left_half.png", .rotation = 90};
    // Twice as wide and moved by -4, this mask ends at x = -4.
    picture.mask = {.picture = "left_half.png", .x = -4, .x_scale = 2};
    const pixels seen = drawn(outer, 32, 32);
    EXPECT_EQ(seen.at(16 - 6, 16 - 4), red);
    // Only the picture's own mask hides this point: -2 is right of -4, but still in the left and
    // the upper half.
    EXPECT_EQ(seen.at(16 - 2, 16 - 4), nothing);
    // This one lies below the middle and is hidden by the turned mask of the group between.
    EXPECT_EQ(seen.at(16 - 6, 16 + 4), nothing);
    EXPECT_EQ(seen.at(16 + 6, 16 - 4), nothing);
    EXPECT_EQ(seen.at(16 - 10, 16 - 4), nothing);  // beyond the masks

    // shows must agree with what was drawn at these x positions: -6 is visible, -2 is not. The
    // last point is beyond the mask's picture.
    EXPECT_TRUE(shows(picture.mask, {-6, 0}));
    EXPECT_FALSE(shows(picture.mask, {-2, 0}));
    EXPECT_FALSE(shows(picture.mask, {0, 9}));
    // A mask without width can't be turned back into its picture's coordinates; it has to hide
    // everything instead.
    picture.mask.x_scale = 0;
    EXPECT_FALSE(shows(picture.mask, {-4, 0}));
    // This is the point (-6, -4), which was red before.
    EXPECT_EQ(drawn(outer, 32, 32).at(10, 12), nothing);
}

TEST(drawing, masks_what_is_read_only_now) {
    // Forgets pictures that earlier tests have read, so that wall and mask are read during the one
    // drawing below, which must already come out right.
    release_pictures();
    rectangle wall(16, 16);
    wall.set_picture("red.png");
    wall.tiled = tiling{.x_scale = 0.5f};
    wall.mask = {"left_half.png"};
    const pixels seen = drawn(wall, 16, 16);
    EXPECT_EQ(seen.at(4, 8), red);
    EXPECT_EQ(seen.at(12, 8), nothing);
}

TEST(drawing, bends_a_picture_without_a_diagonal) {
    // The upper side shrinks to half its length. Along a diagonal, columns would break off; here they stay straight.
    image picture("left_half.png");
    picture.set_scale(4);
    picture.corners = {.x1 = 4, .x4 = -4};
    const pixels seen = drawn(picture, 64, 64);
    for (int y = 2; y < 62; ++y) {
        // The border between white and black is at 32; both columns stay close to it from top to
        // bottom.
        EXPECT_EQ(seen.at(29, y), white) << y;
        EXPECT_EQ(seen.at(34, y), black) << y;
    }
    EXPECT_TRUE(picture.hit({7, 7}));
    // At y = -7 the bent picture reaches only a little over 4 to the side, so 7 is outside, while
    // it is inside near the longer lower side.
    EXPECT_FALSE(picture.hit({7, -7}));
}

TEST(drawing, repeats_a_picture) {
    rectangle wall(64, 64);
    wall.set_picture("left_half.png");
    // Each tile is 16 wide and the middle one spans 24 to 40, so the output starts in the middle
    // of a tile: black up to 8, then white up to 16, and so on.
    wall.tiled = tiling{.x_scale = 0.25f, .y_scale = 0.25f};  // one stands in the middle
    // The tiles must repeat through an effect as well.
    wall.effect = effect("filter.brightness");
    const pixels seen = drawn(wall, 64, 64);
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(seen.at(16 * i + 4, 30), black) << i;
        EXPECT_EQ(seen.at(16 * i + 12, 30), white) << i;
    }
    // A tile is now 128 wide and 64 of it are seen. Without x these would go from a quarter to
    // three quarters of the picture; 0.25 shifts them to its second half.
    wall.tiled = tiling{.x_scale = 2, .x = 0.25f};  // the right half, twice as wide
    EXPECT_EQ(drawn(wall, 64, 64).at(10, 30), black);
}

TEST(drawing, fills_with_a_gradient) {
    rectangle down(16, 16);
    down.gradient_fill = gradient{{1, 0, 0, 1}, {0, 0, 1, 1}};
    const auto part = [&](int x, int y) { return drawn(down, 16, 16).at(x, y)[0]; };
    // Colours are taken in the middle of a pixel: the first row is half a pixel down, so 0.5 / 16
    // of the red is gone.
    EXPECT_NEAR(part(3, 0), 1 - 0.5f / 16, 0.04f);
    EXPECT_NEAR(part(12, 12), 1 - 12.5f / 16, 0.04f);
    down.gradient_fill->rotation = 90;  // clockwise: from right to left
    EXPECT_NEAR(part(12, 3), 12.5f / 16, 0.04f);
}

TEST(drawing, smooths_the_edges_of_shapes) {
    circle disc(20);
    disc.fill = {1, 0, 0, 1}, disc.stroke = {1, 1, 1, 1}, disc.stroke_width = 4;
    const pixels seen = drawn(disc, 64, 64);
    float covered = 0;
    for (int y = 0; y < 64; ++y)
        for (int x = 0; x < 64; ++x) covered += seen.at(x, y)[3];
    // The stroke lies half outside the radius, so the disc reaches 20 + 2 = 22. Summing the alphas
    // counts pixels on the edge by their covered part.
    EXPECT_NEAR(covered, 3.14159f * 22 * 22, 8);
    // The stroke covers 18 to 22 from the middle: 16 is still fill, 20 is stroke, and (16, 16) is
    // about 22.6 away.
    EXPECT_EQ(seen.at(32 + 16, 32), red);
    EXPECT_EQ(seen.at(32, 32 + 20), white);
    EXPECT_EQ(seen.at(32 + 16, 32 + 16), nothing);

    polygon arrow({{0, 0}, {20, 0}, {20, 20}, {10, 8}, {0, 20}});
    EXPECT_EQ(drawn(arrow, 64, 64).at(32 + 10, 32 + 4), white);
    // The outline has a notch up to (10, 8). The point (10, 14) is in the notch, within the box
    // but outside the shape.
    EXPECT_EQ(drawn(arrow, 64, 64).at(32 + 10, 32 + 14), nothing);
    EXPECT_FALSE(arrow.hit({10, 14}));
}

TEST(drawing, applies_the_built_in_effects) {
    struct row {
        const char* name;
        std::vector<std::pair<const char*, std::vector<float>>> values;
        std::function<rgba(const rgba&)> expected;
    };
    // A colour multiplied by its alpha can't be larger than that alpha, so results are limited to
    // 0 to c[3].
    const auto limited = [](float value, const rgba& c) { return std::clamp(value, 0.f, c[3]); };
    const row rows[] = {
        {"grayscale", {}, [](const rgba& c) {
             const float grey = 0.299f * c[0] + 0.587f * c[1] + 0.114f * c[2];
             return rgba{grey, grey, grey, c[3]};
         }},
        {"exposure", {{"exposure", {0.7f}}}, [&](const rgba& c) {
             const float more = std::exp2(0.7f);
             return rgba{limited(c[0] * more, c), limited(c[1] * more, c), limited(c[2] * more, c), c[3]};
         }},
        {"brightness", {{"intensity", {-0.3f}}}, [&](const rgba& c) {
             // The intensity is scaled by the alpha too, as the colour it is taken from already
             // is.
             const float less = 0.3f * c[3];
             return rgba{limited(c[0] - less, c), limited(c[1] - less, c), limited(c[2] - less, c), c[3]};
         }},
        {"colorMatrix",
         {{"coefficients", {0, 1, 0, 0, 0, 0, 1, 0, 0.5f, 0, 0, 0, 0, 0, 0, 1}}, {"bias", {0, 0, 0.25f, 0}}},
         [&](const rgba& c) { return rgba{c[1], c[2], c[0] * 0.5f + 0.25f * c[3], c[3]}; }},
        {"blurGaussian", {{"horizontal", {0.01f, 1}}, {"vertical", {0.01f, 1}}}, [](const rgba& c) { return c; }},
    };
    for (const auto& [name, values, expected] : rows) {
        SCOPED_TRACE(name);
        image picture("colours.png");
        picture.effect = effect(std::string("filter.") + name);
        for (const auto& [parameter, value] : values) picture.effect.set(parameter, value);
        EXPECT_EQ(differing(drawn(picture, 64, 48),
                            [&expected = expected](float u, float v) { return expected(test_pictures::colours.mixed(u, v)); }), 0);
    }
}

TEST(drawing, reports_a_missing_picture_once_and_shows_nothing) {
    static int round = 0;
    // A name is reported once, so a repeated run in the same process needs a new one.
    const std::string none = "images/none_" + std::to_string(++round) + ".png";  // another one when tests are repeated
    int reports = 0;
    set_error_listener([&](const error_report& report) {
        reports += report.message.find(none) != std::string::npos;
        return true;
    });
    // Two separate objects with one name: the second must not report again.
    for (int i = 0; i < 2; ++i) {
        image missing(none, 10, 10);
        EXPECT_EQ(drawn(missing, 8, 8).at(4, 4), nothing);
    }
    set_error_listener({});
    EXPECT_EQ(reports, 1);
}

TEST(a_mesh, is_drawn_whole_however_large_or_refused) {
    mesh tiles("white.png");
    // 16,000 tiles have 64,000 corners, just within the 65,536 that an index of 16 bits can tell
    // apart, and 96,000 indices.
    constexpr int count = 16'000;
    for (int i = 0; i < count; ++i) {
        const float x = i + 1 < count ? -8 : 0;  // the last one lies in the middle
        for (const point corner : {point{0, 0}, {0, 4}, {4, 4}, {4, 0}})
            tiles.vertices.push_back({x + corner.x, corner.y, 0.5f, 0.5f});
        for (const int corner : {0, 1, 2, 0, 2, 3}) tiles.indices.push_back(std::uint16_t(4 * i + corner));
    }
    // Only the last tile covers this pixel, at (2, 2) from the middle, so a mesh cut short would
    // show here.
    EXPECT_EQ(drawn(tiles, 16, 16).at(10, 10), white);
    // A copy, because a vector can't insert a range of its own elements. The corners stay the same
    // and the indices double to 192,000, which is refused.
    const auto once = tiles.indices;
    tiles.indices.insert(tiles.indices.end(), once.begin(), once.end());
    EXPECT_THROW(drawn(tiles, 16, 16), std::length_error);
}

TEST(a_snapshot, shows_its_group_as_it_was_when_last_asked) {
    snapshot picture(16, 16);
    auto& inside = picture.content().add<image>("white.png");
    inside.tint = {1, 1, 1, 0.5f};
    expect_colour(drawn(picture, 16, 16).at(3, 3), {0.5f, 0.5f, 0.5f, 0.5f});
    picture.alpha = 0.5f;
    // The snapshot's own alpha applies when it is shown, without painting its content again.
    expect_colour(drawn(picture, 16, 16).at(3, 3), {0.25f, 0.25f, 0.25f, 0.25f});
    inside.tint = {0, 0, 0, 1};
    // The new tint inside is not seen until invalidate is called.
    expect_colour(drawn(picture, 16, 16).at(3, 3), {0.25f, 0.25f, 0.25f, 0.25f});
    picture.invalidate();
    expect_colour(drawn(picture, 16, 16).at(3, 3), {0, 0, 0, 0.5f});
}

TEST(a_snapshot, follows_its_effect_and_can_be_seen_twice) {
    snapshot picture(16, 16);
    picture.content().add<image>("white.png").tint = {0.2f, 0.2f, 0.2f, 1};
    snapshot_view second(picture, 32, 32);
    picture.effect = effect("filter.brightness");
    for (const float more : {0.3f, 0.6f}) {
        picture.effect.set("intensity", more);
        expect_colour(drawn(picture, 16, 16).at(8, 8), {0.2f + more, 0.2f + more, 0.2f + more, 1});
        // The effect belongs to the snapshot and not to its painted content, so the view beside it
        // keeps 0.2.
        expect_colour(drawn(second, 32, 32).at(1, 1), {0.2f, 0.2f, 0.2f, 1});
    }
    picture.content().children()[0]->alpha = 0;
    picture.invalidate();
    EXPECT_EQ(drawn(picture, 16, 16).at(8, 8), nothing);
    // New content, however, reaches both.
    EXPECT_EQ(drawn(second, 32, 32).at(1, 1), nothing);
}

TEST(a_snapshot, is_not_painted_again_while_out_of_sight) {
    group around;
    auto& picture = around.add<snapshot>(16, 16);
    picture.content().add<image>("white.png");
    EXPECT_GT(draw_calls_for(around), 0);
    picture.invalidate();
    picture.x = 1000;
    // Neither painted nor shown: the request to paint waits until the snapshot is in sight again.
    EXPECT_EQ(draw_calls_for(around), 0);
    picture.x = 0;
    // More than one call: the content is painted first and then shown.
    EXPECT_GT(draw_calls_for(around), 1);
}

TEST(a_canvas, keeps_what_is_painted_and_drops_the_brush) {
    auto& sheet = create<canvas>(32, 32);
    for (const int x : {-8, 8}) {
        auto& stamp = create<image>("red.png");
        stamp.x = float(x);
        const ref<display_object> held = stamp;
        sheet.paint(stamp);
        // paint takes the brush off the stage for good, so the ref is empty afterwards.
        EXPECT_FALSE(held);
    }
    auto& rubber = create<rectangle>(4, 32);
    rubber.blend = blend_mode::erase;
    sheet.paint(rubber);
    const pixels seen = drawn(sheet, 32, 32);
    EXPECT_EQ(seen.at(4, 16), red);
    EXPECT_EQ(seen.at(28, 16), red);
    // The rubber, 4 wide, has cleared the columns 14 to 17, and the stamps to its left and right
    // stay.
    EXPECT_EQ(seen.at(16, 16), nothing);
    sheet.clear();
    EXPECT_EQ(drawn(sheet, 32, 32).at(4, 16), nothing);
    sheet.remove();
}

TEST(a_picture_file, has_the_object_in_the_resolution_of_the_screen_and_is_shown_again) {
    group page;
    page.add<image>("white.png").tint = {1, 0.5f, 0, 0.5f};
    page.children()[0]->x = 100;  // wherever it stands
    const auto file = std::filesystem::temp_directory_path() / ("page." + std::to_string(getpid()) + ".png");
    ASSERT_EQ(write_png(file, print(page)), "");
    png_image read = {.version = PNG_IMAGE_VERSION};
    ASSERT_TRUE(png_image_begin_read_from_file(&read, file.c_str()));
    EXPECT_EQ(read.width, 16u);
    // The format is set between the two calls, so that libpng converts to four channels of 8 bits
    // while reading.
    read.format = PNG_FORMAT_RGBA;
    std::vector<std::uint8_t> content(PNG_IMAGE_SIZE(read));
    png_image_finish_read(&read, nullptr, content.data(), 0, nullptr);
    EXPECT_NEAR(content[0], 255, 1);  // not multiplied by its alpha
    EXPECT_NEAR(content[1], 128, 2);
    EXPECT_NEAR(content[3], 128, 1);

    // Both the file from the disk and the bytes straight from print have to be readable.
    for (const std::string& content : {*read_file(file), print(page)}) {
        saved_image again(content, 16, 16);
        // Once drawn, the colours are multiplied by the alpha again: green 0.5 becomes 0.25.
        expect_colour(drawn(again, 16, 16).at(8, 8), {0.5f, 0.25f, 0, 0.5f});
    }
    saved_image damaged("no picture", 16, 16);
    EXPECT_FALSE(damaged.readable());
    EXPECT_EQ(drawn(damaged, 16, 16).at(8, 8), nothing);
    std::filesystem::remove(file);
    // write_png answers with a text that is empty on success; a folder that doesn't exist gives an
    // error.
    EXPECT_NE(write_png("/nowhere/page.png", print(page)), "");
}

}  // namespace
