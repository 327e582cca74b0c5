// The small game with its popups, in the classroom, and a finger that finds buttons by their names.
#pragma once

#include "game/popups/lib_popups.hpp"
#include "tests/game/ui/small_game.hpp"

class open_popups : public small_game {
protected:
    void begin(settings_options settings = {}) {
        start(1136, 640, {}, settings);
        lib_popups::load();
        ASSERT_TRUE(engine::scenes::go_to("scene_classroom"));
        run(100);
    }

    static popup& shown() {
        EXPECT_TRUE(lib_popups::open_popup());
        return *lib_popups::open_popup();
    }
    static void open(const char* kind, const services::popup_params& params = {}) {
        services::lib_popups.show_popup(kind, params);
        run(320);
    }
    static void press(const char* button) {
        auto* found = shown().item(button);
        ASSERT_TRUE(found) << button;
        tap(found->content_bounds().centre());
        run(300);
    }
    static constexpr engine::point outside = {20, 300};
};
