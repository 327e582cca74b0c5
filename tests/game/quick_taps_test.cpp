// Two taps within a quarter of a second: a child who hammers on the screen, or whose finger falls on the furniture beside
// a button.
#include "engine/display/picture.hpp"
#include "engine/keys.hpp"
#include "game/collections/load.hpp"
#include "game/frame/lib_database.hpp"
#include "game/minigames/load.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/visiting.hpp"

namespace {

// Names stand for points on the screen, and a string of scene, overlay and popup stands for where
// a tap led, so outcomes can be compared as plain text.
class quick_taps : public visiting {
protected:
    quick_taps() { lib_popups::load(), minigames::load(), collections::load(); }

    // "home": a button of the interface; "map*": the one on a room's thing; "map": the thing itself, beside it.
    static engine::point place(const std::string& name) {
        // The interface is asked first, so "clean" is looked up as "clean_button" there. A name it
        // does not know is taken for a thing in the room, with a trailing star cut off before the
        // search.
        auto& hud = *lib_interface::interface;
        if (const auto* button = hud.item(name + "_button")) return button->content_bounds().centre();
        const bool on_it = name.ends_with('*');
        const room_item& item = thing(on_it ? name.substr(0, name.size() - 1) : name);
        const auto& button = *item.item("button");
        see(button);
        // Both boxes are read after the call to see, so they hold for the view as that call leaves
        // it.
        const engine::box seen = item.content_bounds(), round = button.content_bounds();
        if (on_it) return round.centre();
        // The point lies 10 beyond the button, on the side where more of the thing shows. With the
        // thing from 0 to 200 and its button from 120 to 160, the left has 120 and the right 40,
        // so x is 110. Equal sides give the right one.
        return {round.x_min - seen.x_min > seen.x_max - round.x_max ? round.x_min - 10 : round.x_max + 10,
                round.centre().y};
    }

    // Where the player is now.
    static std::string where() {
        const auto* popup = lib_popups::open_popup();
        return engine::scenes::current() + " " + engine::scenes::overlay() + " " + (popup ? popup->popup_kind : "");
    }
    void go_back_to(const std::string& scene) {
        // The popup is closed even if the scene is already the right one; the scene is entered
        // anew only if the player has left it.
        lib_popups::close_at_once();
        if (engine::scenes::current() != scene) enter(scene);
    }
    std::string way_of(const std::string& name, const std::string& scene) {
        go_back_to(scene);
        tap(place(name)), run(2500);
        return where();
    }
};

TEST_F(quick_taps, lead_to_one_of_two_places_and_leave_both_buttons_alive) {
    const struct {
        std::string scene, one, other;
    } pairs[] = {{"scene_biologyroom", "map*", "map"},
                 {"scene_biologyroom", "microscope*", "microscope"},
                 {"scene_biologyroom", "microscope*", "home"},
                 {"scene_hall", "clean", "album"},
                 {"scene_hall", "settings", "clean"}};
    enter("scene_hall");
    for (const auto& [scene, one, other] : pairs) {
        // A braced list is evaluated from left to right, and each call goes back to the scene
        // first, so the second way does not start where the first one ended.
        const std::string ways[] = {way_of(one, scene), way_of(other, scene)};
        for (const bool turned : {false, true})
            for (const double gap : {0, 100, 180}) {
                // The trace names the gap plus 50: 0, 100 and 180 read as 50, 150 and 230 ms, all
                // below a quarter of a second.
                SCOPED_TRACE(scene + ": " + (turned ? other + ", " + one : one + ", " + other) + " after " +
                             std::to_string(int(gap) + 50) + " ms");
                go_back_to(scene);
                // Both points are found before the first tap, since that tap may open another
                // scene or popup in which the second name could not be looked up.
                const engine::point first = place(turned ? other : one), second = place(turned ? one : other);
                tap(first), run(gap), tap(second), run(2500);
                EXPECT_THAT(where(), testing::AnyOf(ways[0], ways[1]));
                // Each button is then tapped alone and must lead where it led at the start, which
                // shows that the double tap left neither of them dead.
                EXPECT_EQ(way_of(one, scene), ways[0]);
                EXPECT_EQ(way_of(other, scene), ways[1]);
            }
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
