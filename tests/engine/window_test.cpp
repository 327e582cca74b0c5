/*
 * Checks next_place, which picks the window's rectangle from where it was last and the desktops
 * there are. Each desktop is given as its full area and the part of it that is free for windows.
 */
#include "engine/render/window_place.hpp"

#include <ostream>

#include <gtest/gtest.h>

using engine::window::desktop, engine::window::next_place;

// Both operators stand outside the namespace below, next to SDL_Rect, so that argument lookup from
// within gtest finds them.
std::ostream& operator<<(std::ostream& to, const SDL_Rect& r) {
    return to << r.w << 'x' << r.h << " at " << r.x << ',' << r.y;
}
bool operator==(const SDL_Rect& a, const SDL_Rect& b) { return SDL_RectEquals(&a, &b); }

namespace {

const desktop laptop{{0, 0, 1366, 768}, {0, 0, 1366, 738}}, portrait{{1366, 0, 1080, 1920}, {1366, 0, 1080, 1920}};

TEST(a_window, is_large_at_first_and_in_the_middle) {
    const struct {
        desktop screen;
        SDL_Rect at;
    } cases[] = {
        {laptop, {92, 37, 1181, 664}},
        {{{0, 0, 3840, 2160}, {0, 0, 3840, 2160}}, {192, 108, 3456, 1944}},
        {{{0, 0, 1024, 600}, {0, 30, 1024, 570}}, {74, 58, 876, 513}},
        {portrait, {1420, 595, 972, 729}},
    };
    // On the laptop, nine tenths of the free 738 are 664, and the screen's shape makes that 1181
    // wide. The upright screen gives 972, nine tenths of its width, by three quarters of that,
    // 729.
    for (const auto& [screen, at] : cases) EXPECT_EQ(next_place({}, {screen}), at);
}

TEST(a_window, comes_up_where_it_was_left_unless_that_lies_outside) {
    const SDL_Rect left{1500, 1300, 800, 500};
    EXPECT_EQ(next_place({left}, {laptop, portrait}), left);
    // The size is kept and centred in the free area: (1366 - 800) / 2 = 283 and (738 - 500) / 2 =
    // 119.
    EXPECT_EQ(next_place({left}, {laptop}), (SDL_Rect{283, 119, 800, 500}));
    EXPECT_EQ(next_place({{-40, 100, 3000, 1700}}, {laptop}), next_place({}, {laptop}));
}

TEST(a_window, has_the_shape_of_the_full_screen_that_it_comes_back_from) {
    // The width stays, the height becomes 400 * 768 / 1366 = 225, and the middle stays at y = 400.
    EXPECT_EQ(next_place({.at = {100, 100, 400, 600}, .full_screen = true}, {laptop}), (SDL_Rect{100, 287, 400, 225}));
}

}  // namespace
