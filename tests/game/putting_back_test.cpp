// A thing goes where a child puts it: let go almost where it would lie in or on something, it comes to lie there.
#include <gtest/gtest.h>

#include "game/frame/lib_database.hpp"
#include "game/rooms/carry.hpp"
#include "game/rooms/mouth_of.hpp"
#include "game/rooms/rebuilt_item.hpp"
#include "tests/game/visiting.hpp"

namespace {

// Plays a finger that grips things in the rooms, carries them and lets them go, then checks who
// holds them and where they lie. Two gestures do the work: one carries a thing to a place in the
// room, the other lifts it by 12 and drops it at once; the helpers that check are built on these.
// Places are given in the room's coordinates, but the finger works in those of the screen, so
// points are converted after scrolling and not before. Each test enters its room first, and the
// pauses between touches decide whether a thing has landed or is still on its way.
class a_hand : public visiting {
protected:
    // What holds it, or is under it: a filled plate counts for the table that it stands on.
    static bool is_held_by(const room_item& thing, const room_item& taker) {
        // Begins with the parent, so a thing never counts as its own holder, and goes up until
        // there is none, which means the floor. Food on a plate on a table is held by both.
        for (const room_item* holder = thing.parent_obj.get(); holder; holder = holder->parent_obj.get())
            if (holder == &taker) return true;
        return false;
    }

    // What lies or leans there stands upright in the hand, and is held with its middle over the place; others with
    // their foot.
    static engine::point aimed_with(room_item& thing, bool leans) {
        return leans ? thing.bounds_without_shadow().centre() : thing.to_content({});
    }

    // Gripped in its middle and lifted a little, then held so that it looks right at that place of the room.
    static void move(room_item& thing, bool leans, engine::point place) {
        // Has to come before the points are measured, since they are places on the screen and
        // scrolling would make them stale.
        see(thing);
        const engine::point at = thing.bounds_without_shadow().centre(), up{at.x, at.y - 12};
        finger(engine::touch_phase::began, at);
        finger(engine::touch_phase::moved, up);
        run(250);
        // Measured only after 250 ms in the hand: what lay has stood up by then, and its middle
        // and foot are no longer where they were at the grip.
        const engine::point held = aimed_with(thing, leans);
        room_wrapper& wrapper = *rooms::current()->wrapper();
        // How far the room must shift to bring the place to the middle of the screen. On a screen
        // 1000 wide, a place seen at 900 gives -400; the clamp then keeps the room from scrolling
        // beyond either end.
        const float to_middle = engine::content_width / 2 - room().to_content(place).x;
        wrapper.scroll_to(std::clamp(wrapper.back().x + to_middle, wrapper.right_end(), 0.0f));
        // The place is converted again, as the room has scrolled. The finger keeps its distance
        // from the held point: with the finger at 300, that point at 290 and the place at 500, it
        // lets go at 510. This counts on the thing staying with the finger while the room scrolls.
        const engine::point to = room().to_content(place), let_go{up.x + to.x - held.x, up.y + to.y - held.y};
        finger(engine::touch_phase::moved, let_go);
        finger(engine::touch_phase::ended, let_go);
        // Callers look at the parent right after this, so the thing needs the time to land.
        run(700);
    }

    // `at` is a point on the screen. The usual pause lets the thing come to rest; one of 150 ms
    // lets the next touch catch it on its way.
    static void lift_a_little(engine::point at, double pause = 1500) {
        const engine::point up{at.x, at.y - 12};
        finger(engine::touch_phase::began, at);
        finger(engine::touch_phase::moved, up);
        run(250);
        finger(engine::touch_phase::ended, up);
        run(pause);
    }

    // Twice, the second time before it has come down.
    static void lift_and_let_go(room_item& thing) {
        see(thing);
        run(1000);  // food hops when its plate lands
        const engine::point lay{thing.x, thing.y};
        const std::string holder = thing.parent_idx;
        // Taken once for both lifts, so the second touch goes to where the thing lay although it
        // hasn't come back yet.
        const engine::point at = thing.bounds_without_shadow().centre();
        for (const double pause : {150, 1500}) lift_a_little(at, pause);
        EXPECT_EQ(thing.parent_idx, holder) << thing.idx;
        // The place is relative to the holder, so it only means something together with the check
        // above. The distance counts as a whole, not for each axis.
        EXPECT_LT(std::hypot(thing.x - lay.x, thing.y - lay.y), 1) << thing.idx;
    }

    // At its place and a little beside it: `place` in the room, for its middle if it leans, else for its foot.
    static void let_go_around(room_item& thing, bool leans, engine::point place, const room_item& taker) {
        // The exact place, then 8 below, above, to the right and to the left. Each try starts from
        // where the one before left the thing.
        for (const engine::point off : {engine::point{0, 0}, {0, 8}, {0, -8}, {8, 0}, {-8, 0}}) {
            move(thing, leans, {place.x + off.x, place.y + off.y});
            // Leaves only this helper, not the test that called it; what is gone must not be
            // gripped or read any more.
            ASSERT_TRUE(thing.alive());
            EXPECT_TRUE(is_held_by(thing, taker))
                << thing.idx << " let go " << off.x << ", " << off.y << " beside its place on " << taker.idx
                << " goes to " << (thing.parent_obj ? thing.parent_obj->idx : "the floor");
            // A little beside its place, something that itself stands on the taker may catch it.
            // At the exact place the taker must be its direct parent.
            if (off.x == 0 && off.y == 0) {
                EXPECT_EQ(thing.parent_obj, &taker) << thing.idx << " isn't put back onto what stands beside it";
            }
        }
    }
};

TEST_F(a_hand, puts_things_where_they_belong) {
    constexpr struct {
        const char *room, *thing, *taker;
        bool leans = false;
    } cases[] = {
        {"hall", "vase", "plant_stand_1"},         {"musicroom", "guitar", "case_1", true},
        {"musicroom", "trumpet", "side_table"},    {"musicroom", "electric_guitar", "case_1", true},
        {"cafeteria", "food_lemon", "wall_shelf"}, {"musicroom", "violin", "case_1", true},
        {"cafeteria", "food_potato", "crate_1"},   {"cafeteria", "food_potato", "crate_2"},
    };
    for (const auto& c : cases) {
        enter("scene_" + std::string(c.room));
        // The local name hides the method of the same name, hence `this->`.
        room_item &thing = this->thing(c.thing), &taker = this->thing(c.taker);
        // The middle of the box that may be filled, in the coordinates of the layer "inside"; the
        // next line takes it to the screen and from there to the room.
        const engine::point surface = taker.control_data.insert_bounds->inside().box.centre();
        engine::point place = room().to_local(taker.layer("inside")->to_content(surface));
        // What leans is aimed with its middle, so the place goes up by half the height it has once
        // turned: for 200 high, by 100. That brings its lower end to the surface.
        if (c.leans) place.y -= thing.turned_bounds(thing.lying_angle()).height() / 2;
        let_go_around(thing, c.leans, place, taker);
    }
}

// What is seen right under a thing takes it, not what stands behind that or holds it.
TEST_F(a_hand, lets_things_fall_on_what_is_right_below) {
    constexpr struct {
        const char *room, *thing, *taker;
        engine::point off;  // of its foot from the taker's origin
    } cases[] = {
        {"cafeteria", "food_potato", "pan", {0, -18}},
        {"cafeteria", "food_tomato", "plate_2", {15, 0}},
        {"cafeteria", "food_chili", "plate_2", {-15, -4}},
        {"cafeteria", "food_pickle", "table_1", {34, -48}},
        {"chemistryroom", "model_2", "balance_scale_left", {4, 40}},
        {"chemistryroom", "model_2", "balance_scale_right", {-4, 40}},
        {"musicroom", "maracas", "flower_table", {5, -75}},
    };
    for (const auto& c : cases) {
        // Cases in the same room follow each other without entering again, so what was put down
        // stays there: the pickle comes when the plate already has the tomato and the chili, and
        // the model goes from one side of the scale to the other. The order of the cases matters.
        if (!rooms::current() || room().room_name != c.room) enter("scene_" + std::string(c.room));
        room_item& thing = this->thing(c.thing);
        move(thing, false, room().to_local(this->thing(c.taker).to_content(c.off)));
        // The direct holder is asked for here, so food in the pan may not end up on whatever the
        // pan stands on.
        EXPECT_EQ(thing.parent_idx, c.taker) << c.thing;
        if (thing.parent_idx != "balance_scale_left") continue;
        EXPECT_FLOAT_EQ(thing.y_scale, 0.85f) << "it isn't as small there as at the next visit";
    }
}

TEST_F(a_hand, grazes_what_lies_there_without_a_trace) {
    enter("scene_cafeteria");
    room_item &broccoli = thing("food_broccoli"), &potato = thing("food_potato"), &plate = thing("plate_2");
    // The broccoli goes first and the potato second, so that the potato lies in front. The order
    // of the children in a group is the order in which they are drawn.
    for (room_item* food : {&broccoli, &potato}) {
        move(*food, false, room().to_local(plate.to_content({0, -10})));
        run(1000);
        ASSERT_EQ(food->parent_idx, "plate_2");
    }
    const engine::group& dish = *plate.layer("inside");
    // Reads the order anew at each call, as lifting may take the potato out of the dish and put it
    // back.
    const auto is_in_front = [&] { return dish.index_of(potato) > dish.index_of(broccoli); };
    ASSERT_TRUE(is_in_front());
    tap(see(potato));
    run(1500);
    EXPECT_TRUE(is_in_front()) << "after a tap";
    lift_and_let_go(potato);
    EXPECT_TRUE(is_in_front()) << "after it was lifted a little";

    enter("scene_musicroom");
    for (const char* name : {"guitar", "violin"}) {  // they stand up in the hand
        move(thing(name), false, {900, 150});
        // No parent means that it lies on the floor, which the lift below must not change.
        ASSERT_EQ(thing(name).parent_idx, "");
        lift_and_let_go(thing(name));
    }
    enter("scene_hall");
    room_item &lower = thing("paper_2"), &upper = thing("paper_3");
    const auto is_under = [&] { return lower.parent()->index_of(lower) < upper.parent()->index_of(upper); };
    ASSERT_TRUE(is_under());
    // Both calls belong to the loop. The second tap comes 150 ms after the first, before the sheet
    // need have come to rest.
    for (const double pause : {150, 1000}) tap(see(lower)), run(pause);
    // Positions can be compared only within one group, so this is checked before the order of the
    // sheets.
    EXPECT_EQ(lower.parent(), upper.parent()) << "it lies over feet";
    EXPECT_TRUE(is_under()) << "of two sheets";
    room_item &sheet = thing("paper_2"), &bag = thing("bag_3");
    move(sheet, false, room().to_local(bag.to_content({0, 14})));
    // Opened only now that the sheet lies before it; a bag open earlier could have taken the sheet
    // during the move.
    bag.open(true, true);
    tap(see(sheet));
    run(1000);
    EXPECT_EQ(sheet.parent_idx, "") << "it jumps into the bag that was opened since";
}

TEST_F(a_hand, leaves_what_flies_back_among_its_neighbours) {
    enter("scene_musicroom");
    // Scrolls to the table first, so that both lists are measured from the same view. The children
    // come in drawing order, so comparing the lists checks their order as well as their places,
    // rounded to whole units.
    const auto lie_there = [] {
        see(thing("makeup_table"));
        std::vector<std::string> all;
        for (const auto& child : thing("makeup_table").layer("inside")->children()) {
            const engine::box drawn = child->content_bounds();  // with its shadow
            all.push_back(child->name + " from " + std::to_string(std::lround(drawn.x_min)) + " down to " +
                          std::to_string(std::lround(drawn.y_max)));
        }
        return all;
    };
    const std::vector<std::string> before = lie_there();
    // In the first round each is gripped 150 ms after the one before was let go, while that may
    // still be flying back; in the second each has time to land. The last pause lets all come to
    // rest before they are compared.
    for (const double pause : {150, 1500})
        for (const char* name : {"parfume_2", "parfume_1", "powder_brush", "parfume_3"})
            lift_a_little(thing(name).bounds_without_shadow().centre(), pause);
    EXPECT_EQ(lie_there(), before);
}

// Though it stands up in the hand, and wherever that grips it.
TEST_F(a_hand, moves_what_lies_as_far_as_the_finger) {
    constexpr struct {
        const char *room, *thing, *holder;
    } cases[] = {{"musicroom", "guitar", ""},
                 {"musicroom", "violin", ""},
                 {"hall", "umbrella", ""},
                 {"artroom", "brush1", "craft_table"}};
    for (const auto& c : cases) {
        enter("scene_" + std::string(c.room));
        room_item& thing = this->thing(c.thing);
        // An empty name stands for the floor, where the thing is carried by hand; otherwise it is
        // put straight into its holder.
        if (*c.holder) this->thing(c.holder).insert_item(thing, insert_request{.no_anim = true});
        else move(thing, false, {900, 130});
        run(1000);
        // In the room's coordinates, so that scrolling between the two measurements doesn't count
        // as a move.
        const auto middle = [&] { return room().to_local(thing.bounds_without_shadow().centre()); };
        for (const float grip : {0.5f, 0.2f, 0.8f}) {
            if (*c.holder && grip != 0.5f) continue;  // its middle comes to lie where that was held
            for (const float way : {8.0f, -8.0f, 12.0f}) {
                see(thing);
                const engine::point lay = middle();
                const engine::box drawn = thing.bounds_without_shadow();
                // The grip is a part of the width: for a thing from 100 to 200, 0.2 takes hold at
                // 120. The finger then moves only sideways, so the height must stay the same.
                const engine::point at{std::lerp(drawn.x_min, drawn.x_max, grip), drawn.centre().y},
                    to{at.x + way, at.y};
                finger(engine::touch_phase::began, at);
                // Half of the way starts the drag, and the pause lets the thing stand up in the
                // hand before the rest of the way is done.
                finger(engine::touch_phase::moved, {at.x + way / 2, at.y});
                run(250);
                finger(engine::touch_phase::moved, to);
                finger(engine::touch_phase::ended, to);
                run(1500);
                EXPECT_EQ(thing.parent_idx, c.holder) << c.thing;
                EXPECT_NEAR(middle().x - lay.x, way, 1) << c.thing << " gripped at " << grip;
                EXPECT_NEAR(middle().y, lay.y, 1) << c.thing << " gripped at " << grip;
            }
        }
    }
}

TEST_F(a_hand, lets_a_hero_stand_behind_who_sits) {
    constexpr struct {
        const char *room, *seat;
        engine::point off;  // of his feet from the other's
    } cases[] = {
        {"cafeteria", "chair_1", {50, -66}}, {"artroom", "chair_1", {45, -60}}, {"classroom", "pillow_1", {45, -70}}};
    for (const auto& c : cases) {
        enter("scene_" + std::string(c.room));
        hero_item &sits = invite(1, 300, 120), &stands = invite(2, thing(c.seat).x + 150, 130);
        ASSERT_TRUE(thing(c.seat).insert_item(sits, insert_request{.no_anim = true}));
        run(500);
        // Measured after he has settled on the seat; the offset is added on the screen and only
        // the sum is taken to the room.
        const engine::point feet = sits.to_content({});
        move(stands, false, room().to_local({feet.x + c.off.x, feet.y + c.off.y}));
        run(1500);
        // No parent: neither the seat nor the one who sits there has caught him.
        EXPECT_EQ(stands.parent_idx, "") << c.room;
        // A smaller y is further back in the room, so he stands behind the other.
        EXPECT_LT(stands.to_content({}).y, sits.to_content({}).y) << c.room << ": he hides the other";
        lift_and_let_go(stands);
    }
}

TEST_F(a_hand, lets_a_hero_stand_behind_a_table_where_others_sit) {
    enter("scene_cafeteria");
    // The table's own origin, which the places below are measured from.
    const engine::point foot = room().to_local(thing("table_1").to_content({}));
    for (const auto& [hero, seat] : {std::pair(1, "chair_1"), {2, "chair_2"}})
        ASSERT_TRUE(thing(seat).insert_item(invite(hero, 200, 120), insert_request{.no_anim = true}));
    hero_item& stands = invite(3, 300, 120);
    for (const float aside : {-20, 0, 20}) {
        stands.x = 300, stands.y = 120;  // where no hand is in the way
        move(stands, false, {foot.x + aside, foot.y - 65});
        run(1000);
        const engine::point feet = room().to_local(stands.to_content({}));
        // Within 5 of where he was held, both sideways and in depth: the table and the two who sit
        // at it must not push him away.
        EXPECT_NEAR(feet.x, foot.x + aside, 5);
        EXPECT_NEAR(feet.y, foot.y - 65, 5) << "held " << aside << " beside its middle";
    }
}

TEST_F(a_hand, offers_nobody_what_it_only_grazes) {
    enter("scene_cafeteria");
    room_item &potato = thing("food_potato"), &plate = thing("plate_2");
    move(potato, false, room().to_local(plate.to_content({0, -10})));
    hero_item& hungry = invite(1, plate.x, 120);
    const engine::point mouth = mouth_of(hungry.character).to_content({}), food = potato.content_bounds().centre();
    // Puts the mouth 12 above the middle of the food, just as far as the lift goes. Food at 400 is
    // raised to 388, right to the mouth, and still must not be eaten.
    hungry.x += food.x - mouth.x, hungry.y += food.y - 12 - mouth.y;
    lift_and_let_go(potato);
    room_item& full = thing("plate_3");
    // The plate is brought into view first and the mouth measured after it, as both are places on
    // the screen.
    const engine::point middle = see(full), now = mouth_of(hungry.character).to_content({});
    hungry.x += middle.x - now.x, hungry.y += middle.y - 10 - now.y;
    // He is in front of the plate now, and the touch must go past him to it.
    hungry.touchable = false;
    // Gripped 2 above the lower edge of the plate itself, so that the finger takes the plate and
    // not the food on it.
    lift_a_little({middle.x, full.part("item").content_bounds().y_max - 2});
    EXPECT_FALSE(full.is_empty()) << "he eats what lies on it";

    enter("scene_musicroom");
    for (const char* name : {"trumpet", "maracas"}) {
        room_item& instrument = thing(name);
        move(instrument, false, {900, 150});
        hero_item& player = invite(1, 900, 120);
        const engine::box body = player.content_bounds(), lies = instrument.content_bounds();
        // Sets his body over the instrument, its middle 80% of the way down: with a body 200 high
        // and the instrument at 400, he reaches from 240 to 440.
        player.x += lies.centre().x - body.centre().x, player.y += lies.centre().y + 0.2f * body.height() - body.y_max;
        player.touchable = false;
        tap(see(instrument));
        run(500);
        lift_and_let_go(instrument);
        // An instrument that is being played is hidden, as the second half of this loop shows, so
        // a visible one hasn't been taken.
        EXPECT_TRUE(instrument.visible) << "he plays it";

        player.touchable = true;
        // First set down 150 beside him, then carried right onto him, which does give it to him.
        for (const float beside : {150, 0}) move(instrument, false, {player.x + beside, player.y - 20});
        ASSERT_FALSE(instrument.visible);
        tap(see(*player.character.item("instrument_polygon")));
        run(500);
        EXPECT_FALSE(instrument.visible) << "a tap takes it from him";
        // Takes the instrument from him before the next one has its turn.
        player.character.set_instrument(0, nullptr);
        run(1000);
    }

    enter("scene_hall");
    const engine::box door = thing("door_wardrobe").content_bounds();
    // 30 below the lower edge of the door, so a lift by 12 brings him nearer without reaching it
    // by his feet.
    const engine::point before = room().to_local({door.centre().x, door.y_max + 30});
    hero_item& stands = invite(2, before.x, before.y);
    stands.let_go();
    lift_and_let_go(stands);
    // Leaves time for a change of rooms to happen, if one was started.
    run(2000);
    EXPECT_EQ(engine::scenes::current(), "scene_hall") << "he goes through the door";
}

TEST_F(a_hand, leaves_heroes_on_the_slide_where_they_are) {
    enter("scene_gym");
    hero_item &slid = invite(1, 300, 120), &waits = invite(2, 400, 120);
    // The order counts: the first slides down to the foot, the second has to wait at the top. Each
    // gets the time to arrive before the next touch.
    for (hero_item* hero : {&slid, &waits}) {
        ASSERT_TRUE(thing("slide").insert_item(*hero, insert_request()));
        run(1500);
    }
    const engine::point foot{slid.x, slid.y}, top{waits.x, waits.y};
    for (hero_item* hero : {&slid, &waits}) {
        lift_a_little(see(*hero));
        // Compared exactly: neither may shift at all, whichever of the two is lifted.
        EXPECT_EQ(waits.x, top.x);
        EXPECT_EQ(slid.x, foot.x);
    }
    // With the foot of the slide free, the one who waited comes down to the very place where the
    // first had been.
    move(slid, false, {700, 130});
    run(1000);
    EXPECT_EQ(waits.x, foot.x) << "it is his turn";
}

TEST_F(a_hand, switches_the_stove_only_when_it_carries_the_pan_there_or_away) {
    enter("scene_cafeteria");
    room_item &stove = thing("stove"), &pan = thing("pan");
    // Tried with the stove on and off, since a lift that always switched it to the same state
    // would pass one of the two.
    for (const bool on : {true, false}) {
        stove.turn(on);
        for (const double pause : {150, 1500}) {
            lift_a_little(see(pan), pause);
            EXPECT_EQ(stove.is_on, on);
        }
    }
    // Kept before the pan is carried away, to bring it back to the same place.
    const engine::point place = room().to_local(pan.to_content({}));
    // First away, 120 below its place, which must switch the stove off; then back, which must
    // switch it on. The loop leaves it on for the check below.
    for (const bool there : {false, true}) {
        move(pan, false, {place.x, there ? place.y : place.y + 120});
        ASSERT_EQ(pan.parent_obj == &stove, there);
        EXPECT_EQ(stove.is_on, there);
    }
    // Making the pan anew isn't carrying it away, so the stove has to be on afterwards.
    rebuild_item(pan, pan.current_id, rebuilt::where_it_began);
    run(100);
    EXPECT_TRUE(stove.is_on) << "tidied up";
}

TEST_F(a_hand, makes_no_room_for_the_next_cake_by_a_touch) {
    enter("scene_cafeteria");
    lib_database::set_stats_data("birthday_cake_paid", true);
    // Entered again so that the room is set up with the cake paid for; the references are taken
    // only after this.
    come_back();
    room_item &stand = thing("cake_stand"), &lemon = thing("food_lemon");
    ASSERT_TRUE(stand.insert_item(lemon, insert_request{.no_anim = true}));
    // Collected first and destroyed afterwards, so that the list of items isn't changed while it
    // is being walked through.
    std::vector<room_item*> pieces;
    for (const auto& [name, item] : room().items_array)
        if (item && item->parent_obj == &stand && item.get() != &lemon) pieces.push_back(item.get());
    ASSERT_EQ(pieces.size(), 5);
    for (room_item* piece : pieces) room().destroy_and_remove_item(*piece);
    lift_a_little(see(lemon));
    EXPECT_EQ(lemon.parent_obj, &stand);
    // Only the lemon is left. Any more children would mean that putting it back had brought new
    // pieces.
    EXPECT_EQ(stand.layer("inside")->children().size(), 1);
}

class putting_back : public a_hand, public testing::WithParamInterface<std::string> {};

TEST_P(putting_back, needs_no_steady_hand) {
    enter("scene_" + GetParam());
    // The list is made before anything is moved, as moving changes who holds what.
    std::vector<room_item*> things;
    for (room_item* each : room().moveable_objects.all()) {
        room_item* holder = each->parent_obj.get();
        // Left out are heroes and what hangs on a holder that can't take things in, since it
        // couldn't be put back there.
        if (each->as_hero() || (holder && !holder->insert_item.present())) continue;
        // Opened before asking what is shown, so that the things inside are tested too and can go
        // back in.
        if (holder && holder->open.present()) holder->open(true, true);
        if (each->shown()) things.push_back(each);
    }
    for (room_item* thing : things) {
        lift_and_let_go(*thing);
        // What lies on the floor has no taker to go back to; for it the lift above is the whole
        // test.
        if (!thing->parent_obj) continue;
        const bool leans = thing->lies_down() || thing->rotation_now() != 0;
        // The place is where the thing is now, taken by its middle or its foot as `move` will aim
        // it. The holder is fixed before the first try, so later tries are still measured against
        // the original one.
        let_go_around(*thing, leans, room().to_local(aimed_with(*thing, leans)), *thing->parent_obj);
    }
}

// Makes one test for each room and names it after the room, so that a failure tells where it
// happened. Such names must be unique and made of letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(in, putting_back,
                         testing::Values("artroom", "biologyroom", "cafeteria", "chemistryroom", "classroom", "gym",
                                         "hall", "musicroom", "wardrobe"),
                         [](const auto& room) { return room.param; });

}  // namespace
