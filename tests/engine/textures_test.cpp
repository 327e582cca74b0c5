/*
 * Checks that the pages behind pictures are let go when unused, return once something shows them,
 * and are fetched ahead for what stands beside the screen. The fixture calls release_pictures
 * before its tests; these then draw, look at a pixel through middle_of and ask whether a picture
 * has its page. The bitmap test needs no window.
 */
#include "engine/render/textures.hpp"

#include <chrono>
#include <thread>

#include "engine/display/picture.hpp"
#include "engine/render/bitmap.hpp"
#include "engine/stage.hpp"
#include "tests/engine/test_pictures.hpp"

using namespace engine;

namespace {

constexpr rgba red = {1, 0, 0, 1}, green = {0, 1, 0, 1};

class the_pages_of_pictures : public testing::Test {
protected:
    void SetUp() override {
        window::open({.window = false, .width = 480, .height = 320});
        release_pictures();
    }
    static void draw_screens(int count) {
        while (count-- > 0) window::draw(stage());
    }
};

rgba middle_of(display_object& object) { return drawn(object, 16, 16).at(8, 8); }

TEST_F(the_pages_of_pictures, go_while_something_still_shows_them) {
    image plain("red.png");
    rectangle tiles(64, 64);
    tiles.set_picture("red.png");
    tiles.tiled = tiling{.x_scale = 0.25f, .y_scale = 0.25f};
    // Cut once and kept over three rounds, so on_page has to find a page for it again after each
    // release_pictures.
    const texture_region frame = cut(*find_picture("red.png"), {4, 4, 12, 12});
    for (int visit = 0; visit < 3; ++visit) {
        EXPECT_EQ(middle_of(plain), red);
        EXPECT_EQ(middle_of(tiles), red);
        EXPECT_TRUE(on_page(frame).page);
        release_pictures();
        EXPECT_FALSE(find_picture("red.png")->page);
    }
}

TEST_F(the_pages_of_pictures, go_when_hardly_anything_of_them_is_seen) {
    auto& room = create<group>();
    auto& badge = room.add<image>("red.png");
    for (const char* name : {"wall_1.png", "wall_2.png", "wall_3.png", "wall_4.png"}) room.add<image>(name);
    draw_screens(1);
    const std::size_t full = texture_bytes();
    // Children 1 to 3 are wall_1 to wall_3; the badge at 0 and wall_4 at 4 stay in sight.
    for (std::size_t i = 1; i < 4; ++i) room.children()[i]->visible = false;
    draw_screens(1300);
    EXPECT_LT(texture_bytes(), full);
    EXPECT_EQ(middle_of(badge), red);
    EXPECT_EQ(middle_of(*room.children()[4]), green);
    room.remove();
}

TEST_F(the_pages_of_pictures, take_in_what_stands_beside_the_screen) {
    auto& wall = create<image>("wall_1.png");
    wall.x = 480 + 1000 + 10;
    for (int tries = 0; tries < 500 && !find_picture("wall_1.png")->page; ++tries) {
        draw_screens(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_TRUE(find_picture("wall_1.png")->page);
    wall.x = 0;
    EXPECT_EQ(middle_of(wall), green);
    wall.remove();
}

TEST(a_bitmap, keeps_its_colours_when_it_is_shrunk) {
    bitmap stripes(9, 6);
    for (int y = 0; y < 6; ++y)
        for (int x = 0; x < 9; ++x) stripes.row(y)[x] = x % 3 == 2 ? 0 : 0xffc08040;
    const bitmap smaller = stripes.shrunk(6, 4);  // each pixel covers one and a half
    for (int y = 0; y < 4; ++y) {
        EXPECT_EQ(smaller.row(y)[0], 0xffc08040);
        // Pixel 1 covers half of column 1 and the whole of the empty column 2, 0.5 / 1.5: 0xff
        // becomes 0x55, 0xc0 becomes 0x40, 0x80 becomes 0x2b and 0x40 becomes 0x15.
        EXPECT_EQ(smaller.row(y)[1], 0x55402b15);  // a third of it
    }
}

}  // namespace
