/*
 * Decorates a wardrobe with 7 coins in hand: edit buttons step through looks, and choosing one
 * pays for it. The tests follow what is shown, paid for and kept, and check that loose things are
 * hidden or deaf to fingers during editing and recover when it ends.
 */
#include "game/rooms/edit_button.hpp"
#include "room_fixture.hpp"

namespace {

class a_decorated_room : public a_room {
protected:
    a_decorated_room() {
        // The base fixture's room is left before the layout is exchanged, and the new one opened
        // after, so that the room is built from the wardrobe's layout.
        leave();
        layout = room_layout::of("wardrobe");
        open();
        lib_database::set_stats_data("coins", 7);
        edit(true);
    }
    void edit(bool on) {
        wrapper->decoration.edit(on);
    }
    edit_button& button(const char* name) { return *room().item<edit_button>("edit_" + std::string(name)); }
    int look(const char* name) { return room().find(name)->current_id; }
};

TEST_F(a_decorated_room, shows_looks_and_keeps_what_is_bought) {
    edit_button& rug = button("rug");      // free, 5, 10 and 15 coins
    rug.activate(true);
    // Looks go round in a circle: one step back from the first gives 4, and two steps forward lead
    // over 1 to 2.
    rug.change_item(-1);
    EXPECT_EQ(look("rug"), 4);
    rug.change_item(1);
    rug.change_item(1);
    EXPECT_EQ(look("rug"), 2);
    rug.choose();
    // The second look costs 5 of the 7 coins. The 2 left do not pay for the third, which stays on
    // show as a mere try.
    EXPECT_EQ(lib_database::coins(), 2);
    rug.change_item(1);
    rug.choose();                          // too dear
    EXPECT_EQ(lib_database::coins(), 2);
    EXPECT_EQ(look("rug"), 3);
    button("stool").activate(true);        // what was only tried is gone
    EXPECT_EQ(look("rug"), 2);
    edit(false);
    come_back();
    EXPECT_EQ(look("rug"), 2);

    edit(true);                            // it is his for good
    button("rug").activate(true);
    // From look 2 this goes back to the free one and chooses it. Choosing 2 again afterwards costs
    // nothing, as it was paid for before.
    button("rug").change_item(-1);
    button("rug").choose();
    button("rug").change_item(1);
    button("rug").choose();
    EXPECT_EQ(lib_database::coins(), 2);
    EXPECT_EQ(look("rug"), 2);
}

TEST_F(a_decorated_room, scrolls_from_its_buttons) {
    const float seen = wrapper->back().x;
    const engine::point at = button("stool").item("button")->content_bounds().centre();
    drag(at, {at.x - 60, at.y}, 200);
    EXPECT_LT(wrapper->back().x, seen - 30);
}

TEST_F(a_decorated_room, puts_things_away_and_brings_them_back) {
    edit(false);
    room_item& ball = thing("ball", 300, 100);
    edit(true);
    EXPECT_FALSE(ball.visible);
    EXPECT_FALSE(ball.enabled);
    // Saving while the ball is hidden must not write the hiding into the state, or it would be
    // missing after a return.
    room().save_state();
    edit(false);
    EXPECT_TRUE(ball.visible);
    EXPECT_TRUE(ball.enabled);
    EXPECT_FALSE(room().state.changed());
}

TEST_F(a_decorated_room, leaves_alone_what_something_is_done_with) {
    edit(false);
    room_item &drunk_from = thing("cup", 300, 100), &flies = thing("ball", 400, 100);
    // Both are busy when editing begins, but only the cup still is when it ends, so the ball alone
    // must heed fingers again.
    drunk_from.busy = flies.busy = true;
    edit(true);
    flies.busy = false;                    // it has landed meanwhile
    for (auto& [name, item] : room().items_array) EXPECT_FALSE(item->heeds_fingers()) << name;
    edit(false);
    EXPECT_TRUE(flies.heeds_fingers());
    EXPECT_FALSE(drunk_from.heeds_fingers());
}

}  // namespace
