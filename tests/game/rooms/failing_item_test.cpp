// What fails for one thing, while a room is built or decorated, costs the others nothing and nobody his room.
#include "game/frame/services/heroes.hpp"
#include "game/rooms/installers.hpp"
#include "room_fixture.hpp"

namespace {

// The hooks compare this with their own moment each time they run, so one installer serves all
// rounds. While it is empty, no hook throws.
std::string failing;                       // the moment at which the box fails

void fail_at(const char* moment) {
    // The moment is also the text of the error, by which the test recognises it in the list of
    // errors.
    if (failing == moment) throw std::runtime_error(moment);
}

// Each fragile thing gets a picture, a layer and harmless handlers. The one called "a_box" then
// gets hooks that throw when their moment is the failing one.
void add_fragile_functions(room_item& item) {
    item.add_item<engine::rectangle>("shape", item, 30, 30).anchor_y = 1;
    item.add_layer("inside");
    // Both the replayed call and the turn set is_on, which later tells whether a thing's
    // remembered actions were carried out.
    item.replays["call"] = replay::from([&item](int) { item.is_on = true; });
    item.turn = [&item](bool on) { item.is_on = on; };
    if (item.idx != "a_box") return;
    fail_at("installer");
    // Here nothing is thrown by hand: the layer "lid" was not added, and asking for it must itself
    // give an error that holds this text.
    if (failing == "a_box has no layer lid") item.layer("lid")->x = 5;
    item.post_add_item = [] { fail_at("post_add_item"); };
    item.replays["call"] = replay::from([](int) { fail_at("recall"); });
    item.before_restore = [] { fail_at("before_restore"); };
    item.after_drop = [](bool) { fail_at("after_drop"); };
    // The comma runs the check first; if it does not throw, a default answer is returned.
    item.insert_item = [](room_item&, insert_request) { return fail_at("insert_item"), insert_answer{}; };
    item.on_restore = [] { fail_at("on_restore"); };
    item.post_restore = [] { fail_at("post_restore"); };
    item.reorder_items = [] { fail_at("reorder_items"); };
    item.pos_update = [](float) { fail_at("pos_update"); };
    item.on_enable = [](bool) { fail_at("on_enable"); };
    item.post_create_next_frame = [] { fail_at("post_create_next_frame"); };
    item.open = [](bool) { fail_at("open"); };
    item.on_edit = [](bool) { fail_at("on_edit"); };
}

TEST_F(a_room, is_entered_whatever_fails_for_one_of_its_things) {
    // The installer is registered before the room is entered again, because the three things are
    // built with it on the way in.
    installers("test_room")["add_fragile_functions"] = add_fragile_functions;
    for (const char* name : {"a_box", "cup", "lamp"})
        layout.room_items_def.push_back(json{{"name", name}, {"id", "fragile"}, {"layer", "floor"}, {"x", 300}, {"y", 60},
                                             {"properties", {{"is_moveable", true}, {"is_container", true}}}});
    come_back();
    for (const char* name : {"a_box", "cup", "lamp"}) {
        room_item& item = *room().find(name);
        // Place and remembered actions are stored for all three, so that each return has something
        // to restore.
        item.x = item.p_x.emplace(500), item.y = item.p_y.emplace(90);
        item.save();
        item.remember("call", 1);
        item.remember("turn", true);
    }
    room_item& held = *room().find("lamp");
    json in_box = held.state_entry();
    // The lamp's stored state is rewritten to lie in the box, so that restoring it involves the
    // very thing that fails.
    in_box["position"].update({{"parent_idx", "a_box"}, {"room_x", 700}, {"room_y", 90}});
    room().set_state("lamp", in_box);

    for (const char* moment : {"installer", "a_box has no layer lid", "post_add_item", "recall", "before_restore",
                               "after_drop", "insert_item", "on_restore", "post_restore", "reorder_items", "pos_update",
                               "on_enable", "post_create_next_frame", "open", "on_edit"}) {
        SCOPED_TRACE(moment);
        // The state is copied before each round and put back after it, so that what one failure
        // changes does not reach the next.
        const json kept = room().state.items();
        failing = moment;
        errors.clear();
        ASSERT_NO_THROW(come_back());
        room().post_create_next_frame();
        EXPECT_TRUE(room().find("cup")->is_on);
        // Decorating is switched on and off as well, since some hooks, such as on_edit, belong to
        // that and not to entering.
        for (bool on : {true, false}) wrapper->decoration.edit(on);
        ASSERT_FALSE(errors.empty());
        EXPECT_NE(errors.front().find(moment), std::string::npos) << errors.front();
        EXPECT_NEAR(room().find("cup")->x, 500, 1);
        // The lamp must be usable too, although the box it was stored in has failed.
        for (const char* name : {"cup", "lamp"}) EXPECT_TRUE(room().find(name)->enabled && room().find(name)->visible);
        // The flag must be cleared even when a hook threw in the middle of restoring.
        EXPECT_EQ(engine::scenes::variable("is_restoring"), false);
        failing.clear();
        room().state.items() = kept;
    }
    // The errors of the last round were provoked, so they are not left in the list.
    errors.clear();
}

}  // namespace
