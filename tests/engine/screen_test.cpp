/*
 * Tests how the content of 480 x 320 points is fitted into screens of other shapes. The whole
 * content stays visible at the largest scale that allows it, and what is left over widens or
 * heightens the visible area. The play area grows along only up to a limit.
 */
#include "engine/render/screen.hpp"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class a_screen : public testing::Test {
protected:
    // The screen's size outlasts a test, so the plain one is put back.
    ~a_screen() override { screen::set(480, 320, {}); }
};

TEST_F(a_screen, shows_the_whole_content_and_more) {
    struct row {
        int width, height;
        float visible_width, visible_height, play_width, play_height;
    };
    for (const row& r : {row{480, 320, 480, 320, 480, 320},          // exactly the content
                         row{1920, 1080, 568.89f, 320, 568.89f, 320},
                         row{2400, 1000, 768, 320, 704, 320},        // wider than the play area
                         row{1024, 768, 480, 360, 480, 360},
                         row{1280, 1024, 480, 384, 480, 360}}) {     // higher
        SCOPED_TRACE(testing::Message() << r.width << " x " << r.height);
        screen::set(r.width, r.height, {});
        EXPECT_NEAR(screen::visible_area().width(), r.visible_width, 0.01f);
        EXPECT_NEAR(screen::visible_area().height(), r.visible_height, 0.01f);
        EXPECT_NEAR(screen::play_area().width(), r.play_width, 0.01f);
        EXPECT_NEAR(screen::play_area().height(), r.play_height, 0.01f);
        const box visible = screen::visible_area();
        // The far corner of the visible area must land on the far corner of the screen, here in
        // doubled pixels.
        const point corner = screen::content_to_pixels(2)(point{visible.x_max, visible.y_max});
        EXPECT_NEAR(corner.x, 2.f * r.width, 0.1f);
        EXPECT_NEAR(corner.y, 2.f * r.height, 0.1f);
        EXPECT_EQ(screen::visible_area().centre(), (point{240, 160}));
    }
}

TEST_F(a_screen, takes_only_what_the_notch_covers_of_the_play_area) {
    screen::set(2400, 1000, {.left = 44, .right = 20, .bottom = 10});  // 32 points of bars on each side
    const insets safe = screen::safe_area();
    // The bar swallows 32 of the 44 points on the left and all 20 on the right. There is no bar
    // below, so the 10 remain.
    EXPECT_NEAR(safe.left, 12, 0.01f);
    EXPECT_EQ(safe.right, 0);
    EXPECT_EQ(safe.bottom, 10);
}

}  // namespace
