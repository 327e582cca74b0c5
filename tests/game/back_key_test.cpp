/*
 * Checks that the back key undoes one thing at a time. The test starts the game through launches,
 * opens the character shelf in the wardrobe and then presses back four times: for the popup, the
 * shelf, the way to the hall and the alert. The presses build on each other, so their order can't
 * be changed.
 */
#include "engine/device.hpp"
#include "engine/keys.hpp"
#include "engine/scenes.hpp"
#include "game/display/load.hpp"
#include "game/frame/services/popups.hpp"
#include "game/rooms/load.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/load.hpp"
#include "tests/game/frame/launches.hpp"

namespace {

class the_back_key : public launches {
protected:
    static void press_back() {
        engine::keys::press({"back", true});
        engine::keys::press({"back", false});
        run(3000);
    }
};

TEST_F(the_back_key, leads_out_step_by_step) {
    bool popup = true;
    before = [&] {
        display::load(), ui::load(), rooms::load();
        // std::exchange hands out true once and leaves false behind, so the first press ends at
        // the popup and later ones go on to the shelf and the scenes.
        services::lib_popups.on_back_button_pressed = [&] { return std::exchange(popup, false); };
    };
    launch([&] {
        run(9000);                             // the hall greets a new player first
        lib_ui::gotoScene_with_loading("scene_wardrobe"), run(3000);
        auto& shelf = lib_interface::interface->button("char_button");
        shelf.press(), run(1000);
        EXPECT_TRUE(shelf.is_toggle_active());

        press_back();
        EXPECT_FALSE(popup);
        EXPECT_TRUE(shelf.is_toggle_active());
        press_back();
        EXPECT_FALSE(shelf.is_toggle_active());
        EXPECT_EQ(engine::scenes::current(), "scene_wardrobe");
        press_back();
        EXPECT_EQ(engine::scenes::current(), "scene_hall");
        EXPECT_FALSE(engine::device::alert_shown());
        press_back();
        EXPECT_TRUE(engine::device::alert_shown());
    });
}

}  // namespace
