// Whoever taps a thing that needs something else is shown where that is.
#include <gtest/gtest.h>

#include "engine/stage.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/visiting.hpp"

namespace {

// The tests start in the hall with the popups loaded, and an error of any kind fails them at the
// end.
class pointing : public visiting {
protected:
    pointing() : visiting(1024, 768) { lib_popups::load(), enter("scene_hall"); }
    ~pointing() override { EXPECT_EQ(errors, std::vector<std::string>()); }

    // Moves the room by the difference between the edge of the screen and that of the part: with
    // the edge at 1000 and the part ending at 900, by 100. What lies further right is then out of
    // sight. The centre is read after the move, so it can be tapped as it is.
    static engine::point move_to_right_edge(const engine::display_object& part) {
        see(part);
        rooms::current()->wrapper()->move(engine::screen::play_area().x_max - part.content_bounds().x_max);
        return part.content_bounds().centre();
    }
    // Looks at the width alone, since rooms are moved sideways.
    static bool is_in_sight(const engine::display_object& part) {
        const engine::box screen = engine::screen::play_area(), drawn = part.content_bounds();
        return drawn.x_min >= screen.x_min && drawn.x_max <= screen.x_max;
    }
};

TEST_F(pointing, brings_into_sight_what_is_beside_the_screen) {
    const struct {
        const char *room, *tapped, *part, *needs, *which;
    } rows[] = {{"cafeteria", "vending_machine", "food_soda_1", "coin_bowl", "coin_4"},
                {"biologyroom", "incubator_3", "touch_rect", "map", "button"}};
    for (const auto& [room, tapped, part, needs, which] : rows) {
        enter(std::string("scene_") + room);
        const engine::point at = move_to_right_edge(*thing(tapped).item(part));
        const auto& needed = *thing(needs).item(which);
        EXPECT_FALSE(is_in_sight(needed)) << room;
        // Three taps 800 ms apart must keep the room still for 2400 ms. The slide comes in the
        // pause after the last one, and must leave the tapped part on the screen too.
        for (int taps = 0; taps < 3; ++taps) tap(at), run(800);
        EXPECT_FALSE(is_in_sight(needed)) << room << ": nothing slides under a finger that taps on";
        run(1500);
        EXPECT_TRUE(is_in_sight(needed)) << room;
        EXPECT_TRUE(is_in_sight(*thing(tapped).item(part))) << room;
    }
}

TEST_F(pointing, a_finger_stops_the_room_on_its_way) {
    enter("scene_cafeteria");
    tap(move_to_right_edge(thing("vending_machine").part("food_soda_1"))), run(1200);
    const engine::point floor{240, 300};
    // After 1200 ms the room is under way. A finger laid on the floor stops it for good: the
    // position is the same 1500 ms later, and the hint at the goal doesn't start either.
    finger(engine::touch_phase::began, floor), run(50);
    const float position = rooms::current()->wrapper()->position();
    run(1500);
    EXPECT_EQ(rooms::current()->wrapper()->position(), position);
    EXPECT_FALSE(thing("coin_bowl").transitions["hint"].running());
    finger(engine::touch_phase::ended, floor);
}

TEST_F(pointing, clothes_call_for_somebody_to_wear_them) {
    enter("scene_wardrobe");
    auto& heroes = lib_interface::interface->button("char_button");
    // Lets 100 ms pass before it looks, so asking moves the clock on. A scale other than 1 means
    // the button is jumping.
    const auto jumps = [&] { return run(100), heroes.x_scale != 1; };
    const auto& hats = *thing("clothes").item("slider_hats");
    // Braces are evaluated from left to right, so see has done its work before the height is read.
    const engine::point hat{see(hats).x, hats.content_bounds().centre().y};
    tap(hat);
    EXPECT_TRUE(jumps());
    run(1100);
    EXPECT_TRUE(jumps()) << "until he looks there";
    tap(heroes.content_bounds().centre()), run(1000);
    EXPECT_TRUE(rooms::current()->wrapper()->inventory_open) << "also while it jumps";
    tap(heroes.content_bounds().centre()), run(1000);
    // The place is given on the screen and turned into the room's own coordinates. With somebody
    // there to wear the hat, the same tap no longer makes the button jump.
    invite(1, room().to_local({240, 0}).x, 120);
    tap(hat);
    EXPECT_FALSE(jumps());
}

}  // namespace
