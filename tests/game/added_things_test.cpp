// Whoever adds a thing of his own is told nothing about what tables may say of it, and each word of that does something.
#include <gmock/gmock.h>

#include "engine/display/shapes.hpp"
#include "engine/display/sprite.hpp"
#include "engine/replaced_data.hpp"
#include "game/collections/load.hpp"
#include "game/frame/def_constants.hpp"
#include "game/items/cafeteria/vending_machine.hpp"
#include "game/items/common/dirt.hpp"
#include "game/items/common/poured_on.hpp"
#include "game/minigames/load.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/particles/load.hpp"
#include "game/tables/tables.hpp"
#include "tests/game/visiting.hpp"

namespace {

using engine::json;

// By rooms: kinds, and what stands there of them and of others.
const json added = json::parse(R"({
 "cafeteria": {
  "kinds": {
   "sign": {
    "drawing": "", "callbacks": {"remove_all": true},
    "properties": {"is_moveable": true, "drop_sound_once": true, "calc_drop_point_y_offset": 5, "was_food": true,
                   "has_ice": true, "potion_name": "potion_clean", "check_before": ["bar_front"],
                   "check_before_if_insertable": true, "floor_layer": "floor"},
    "parts": [
     {"layer": "board", "layer_y": -40, "width": 60, "height": 30, "lua_tint": [1, 0.5, 0],
      "fill": {"image": "images/fish/f1_f1.png", "grid_x": 2, "offset_x": 0.5}},
     {"name": "ring", "layer": "board", "group": "rings", "group_x": 4, "shape": "circle", "shape_params": [8], "anchor_x": 0},
     {"idx": "flag", "layer": "board", "image": "rooms/cafeteria/food_apple/item.png", "path": {"x1": 2, "y4": -3},
      "filter": "filter.blurGaussian", "filter_params": {"horizontal": {"y": 4}, "vertical": [3]}},
     {"name": "lamp", "image": "images/rooms/cafeteria/drink_machine/flow_tea.png", "frame": 2, "no_autoplay": true,
      "sprite_data": {"options": {"width": 9, "height": 43, "numFrames": 4},
                      "sequences": [{"name": "flow", "start": 1, "count": 4, "time": 320, "loopDirection": "bounce"}]}},
     {"is_mask": true, "layer": "board", "image": "images/objects/windows/window_curtain_left_mask.png", "x": 3, "scale": 2}]},
   "cooler": {
    "drawing": "rooms/cafeteria/water_cooler", "add_functions": ["add_water_cooler_functions"],
    "properties": {"is_container": true, "drop_check": true, "skip_size_check": true},
    "controls": {"insert_bounds": {"xMin": -14, "xMax": 14, "x": 0, "y": -38}},
    "parts": [
     {"name": "stream", "image": "images/rooms/cafeteria/drink_machine/flow_tea.png", "visible": false,
      "sprite_data": "images/rooms/cafeteria/drink_machine/flow_tea.json", "properties": {"offset_y": 7}},
     {"name": "touch_rect_1", "touchable": true, "properties": {"kind": "juice", "flow": "stream"}},
     {"name": "touch_rect_3", "touchable": true, "properties": {"kind": "chocolate"}},
     {"name": "touch_tea", "touchable": true, "properties": {"is_button": true, "kind": "tea"}}]},
   "machine": {
    "drawing": "rooms/cafeteria/vending_machine", "add_functions": ["add_vending_machine_functions"],
    "parts": [{"name": "food_soda_1", "image": "rooms/cafeteria/food_soda_1/closed.png", "rotation": 20, "touchable": true,
               "properties": {"kind": "food", "rotate_straight": true}}]},
   "lemonade": {
    "drawing": "rooms/cafeteria/food_cupcake_1", "add_functions": ["add_vending_food_functions"],
    "properties": {"is_moveable": true, "is_food": true, "rotate_on_pick": true}},
   "waste": {
    "drawing": "rooms/cafeteria/bin", "add_functions": ["add_bin_functions"],
    "properties": {"is_opened": [false, true, false]}}},
  "placements": [
   {"idx": "sign", "id": "sign", "layer": "floor", "x": 300, "y": 90, "r": 10,
    "controls": [{"key": "object_bounds", "value": {"xMin": -5, "xMax": 5}}, {"key": "insertable_items", "value": ["cup"]}]},
   {"name": "shown_while_decorating", "id": "burger_sign", "layer": "edit", "x": 300, "y": 0},
   {"name": "behind_all_then", "id": "burger_sign", "layer": "inside_edit", "x": 300, "y": 0},
   {"name": "cooler", "id": "cooler", "layer": "floor", "x": 350, "y": 90},
   {"name": "machine", "id": "machine", "layer": "floor", "x": 420, "y": 90},
   {"name": "lemonade", "id": "lemonade", "layer": "floor", "x": 250, "y": 90},
   {"name": "waste", "id": "waste", "layer": "floor", "x": 200, "y": 90},
   {"name": "rag", "id": "sponge", "layer": "floor", "x": 600, "y": 90},
   {"name": "sweets", "id": "food_xmas_bag_1", "layer": "floor", "x": 200, "y": 120, "properties": {"destroy_on_eat": true}}]},
 "classroom": {
  "kinds": {
   "sky": {
    "drawing": "rooms/classroom/space", "add_functions": ["add_space_functions"],
    "parts": [{"name": "planet_3", "touchable": true, "properties": {"is_planet": true}}, {"name": "planet_4", "touchable": true}]},
   "moon": {
    "drawing": "rooms/classroom/globe", "add_functions": ["add_globe_functions"],
    "parts": [{"name": "paralax_3", "in": "paralax", "image": "rooms/classroom/globe/paralax_1.png", "x": -50}]}},
  "placements": [
   {"name": "sky", "id": "sky", "layer": "front1", "x": 300, "y": -150},
   {"name": "moon", "id": "moon", "layer": "floor", "x": 300, "y": 90},
   {"name": "flies", "id": "pet_food", "layer": "floor", "x": 300, "y": 90,
    "properties": {"particle_def": ["images/fish/f1_f1.png"]}}]},
 "musicroom": {
  "kinds": {},
  "placements": [{"name": "lit", "id": "mirror", "layer": "back0", "x": 300, "y": 0, "properties": {"is_on": true}}]},
 "chemistryroom": {
  "kinds": {
   "booth": {
    "drawing": "rooms/chemistryroom/changing_tube", "add_functions": ["add_changing_tube_functions"],
    "parts": [{"name": "tube_button1", "touchable": true, "properties": {"color": "pink"}}]}},
  "placements": [
   {"name": "booth", "id": "booth", "layer": "floor", "x": 300, "y": 90},
   {"name": "burner", "id": "cooking_set", "layer": "floor", "x": 450, "y": 90,
    "callbacks": {"callback": "is_on_callback"}},
   {"name": "toy", "id": "lavalamp", "layer": "floor", "x": 550, "y": 90, "properties": {"lavalamp": false}}]},
 "artroom": {
  "kinds": {},
  "placements": [
   {"name": "tube", "id": "tube_1", "layer": "floor", "x": 300, "y": 90,
    "properties": {"paint_stain": {"def": "artroom", "id": 1, "color": 2}}}]},
 "gym": {
  "kinds": {
   "bush": {
    "drawing": "rooms/gym/blueberry_bush", "add_functions": ["add_front_bush_functions", "add_front_bush_left_functions"],
    "properties": {"drop_check": true, "fruit_id": ["raspberry", "blueberry"], "fruit_count_idx": "berry"},
    "parts": [{"name": "flower_1", "properties": {"fruit_id": 2}}, {"name": "flower_2", "properties": {"fruit_id": 2}},
              {"name": "flower_3", "properties": {"fruit_id": 2}}, {"name": "flower_4", "properties": {"fruit_id": 2}},
              {"name": "flower_5", "properties": {"fruit_id": 2}}]},
   "mud": {"drawing": "rooms/common/dirt", "add_functions": ["add_dirt_functions"]}},
  "placements": [
   {"name": "bush", "id": "bush", "layer": "floor", "x": 300, "y": 90},
   {"name": "mud", "id": "mud", "layer": "floor", "x": 300, "y": 150},
   {"name": "hoop", "id": "basket_table", "layer": "floor", "x": 300, "y": 90,
    "controls": {"insert_bounds": {"yMin": 2, "yMax": 2, "drop_x": 5, "drop_y_offset": -90}}}]},
 "biologyroom": {
  "kinds": {},
  "placements": [
   {"name": "snack", "id": "food_apple", "layer": "floor", "x": 300, "y": 90,
    "properties": {"food_type": "food_banana", "original_parent_idx": "side_table"}},
   {"name": "fern", "id": "plant", "layer": "floor", "x": 300, "y": 90, "properties": {"override_y_offset_fx_field": -90}}]},
 "hall": {
  "kinds": {"dirt": {"drawing": "rooms/common/dirt"}},
  "placements": [
   {"name": "dirt_of_its_own", "id": "dirt", "layer": "floor", "x": 300, "y": 90},
   {"name": "window", "id": "window", "def": "common", "layer": "back0", "x": 300, "y": -60,
    "callbacks": {"moved_callback": "is_opened_callback", "shader_callback": "window_shader_callback"}}]}
})");

// Where a table of kinds is found. visit() passes a made-up room name to get a table of its own.
std::string items_of(const std::string& room) { return "data/rooms/" + room + "/items.json"; }

// Puts the additions above into running rooms and works them as a player would. visit() enters a
// room and adds its things; the helpers then hold, drag or tap them by name. The tests read the
// result from the parts, the room's state or the item's owned objects.
class an_added_thing : public visiting {
protected:
    an_added_thing() { collections::load(), minigames::load(), particles::load(); }
    // Fails a test in which errors were noted along the way, even if its own checks passed. For
    // is_no_mistake this is the only check there is.
    ~an_added_thing() override { EXPECT_THAT(errors, testing::IsEmpty()); }

    // Rooms read their kinds once; those of a new table can still be added.
    void visit(const std::string& name) {
        enter("scene_" + name);
        // For the cafeteria this makes "data/rooms/added to cafeteria/items.json", a name that the
        // room has not read yet. It has to be filled before the first add_item looks a kind up in
        // it.
        const std::string table = "added to " + name;
        engine::files::replace_data(items_of(table), added[name]["kinds"]);
        for (item_placement placement : added[name]["placements"]) {
            // Only kinds defined above come from the new table. Others, such as burger_sign or
            // sponge, keep the table their placement names or the room's usual one.
            if (added[name]["kinds"].contains(placement.id)) placement.def = table;
            room().add_item(placement)->enabled = true;
        }
        run(100);
    }
    static void hold_over(room_item& item, engine::point at) {
        // Shows an item being held at a place without a real finger: it is taken out of where it
        // stands, put into the front layer and moved, and then told of a move directly. The place
        // must be converted after insert, since it is reckoned in the coordinates of the new
        // parent.
        room().drag.take_out(item, true);
        room().layer("front0")->insert(item);
        const engine::point place = item.parent()->to_local(at);
        item.x = place.x, item.y = place.y;
        item_event event;
        event.phase = engine::touch_phase::moved;
        item.on_touch(event);
    }
    static void touch(room_item& item, std::string_view part) {
        see(item.part(part));
        // Aims at the middle of what the part shows on the screen, measured only after see() has
        // been called for it.
        tap(item.part(part).content_bounds().centre());
    }
};

// Writes the additions into the rooms' own tables, as if they had been there from the start, and
// lets tables::mend() go over them. No room is entered, and a complaint shows up in the
// destructor's check of errors.
TEST_F(an_added_thing, is_no_mistake) {
    std::map<std::string, json> right;
    for (const auto& [room, things] : added.items()) {
        const std::string layout_file = "data/rooms/" + room + "/layout.json";
        // The saved table and the one to be changed are separate copies, so the additions below
        // don't get into what is put back at the end.
        json items = right[items_of(room)] = engine::files::data(items_of(room));
        json layout = right[layout_file] = engine::files::data(layout_file);
        // Merges by the name of the kind: one that the room already has is replaced by the added
        // one.
        items.update(things["kinds"]);
        for (const json& placement : things["placements"]) layout["room_items_def"].push_back(placement);
        engine::files::replace_data(items_of(room), items), engine::files::replace_data(layout_file, layout);
    }
    tables::mend();
    // Replaced data outlasts the test, so the tables have to be put back for whatever reads them
    // next.
    for (const auto& [file, table] : right) engine::files::replace_data(file, table);
}

TEST_F(an_added_thing, has_the_parts_of_its_table) {
    visit("cafeteria");
    room_item& sign = thing("sign");
    // The placement's r turns the inner group, not the item itself.
    EXPECT_EQ(sign.rotate_group->rotation, 10);
    // The sign gives its controls as a list of keys and values, while the hoop in the gym gives
    // them as a plain object; both forms have to work.
    EXPECT_EQ(sign.control_data.object_bounds->shape->box.x_max, 5);
    EXPECT_FALSE(sign.accepts(thing("glass_1")));
    EXPECT_EQ(sign.layer("board")->y, -40);
    // A part marked as a mask becomes the mask of its layer, and its scale goes along.
    EXPECT_EQ(sign.layer("board")->mask.x_scale, 2);
    // The first part has neither name nor idx and is found as image_1. Two tiles across, grid_x 2,
    // make each of them half as wide as the area, hence 0.5.
    EXPECT_EQ(sign.part<engine::picture>("image_1").tiled->x_scale, 0.5f);
    // The group's offset sits on a parent made for the ring, not on the ring.
    EXPECT_EQ(sign.part("ring").parent()->x, 4);
    // With anchor_x 0 the circle of radius 8 begins at its own origin; centred, it would begin at
    // -8.
    EXPECT_EQ(sign.part("ring").bounds().x_min, 0);
    EXPECT_EQ(sign.part<engine::picture>("flag").corners, (engine::corners{.x1 = 2, .y4 = -3}));
    // The values come in the order horizontal, then vertical, two for each. The table names only
    // the second of the first pair, 4, and the first of the second pair, 3; the gaps are filled
    // with 8 and 128.
    EXPECT_EQ(sign.part<engine::picture>("flag").effect.values(), (std::vector<float>{8, 4, 3, 128}));
    // The frame asked for is still shown after the 100 ms of visit(), as no_autoplay keeps the
    // sequence from starting.
    EXPECT_EQ(sign.part<engine::sprite>("lamp").frame(), 2);

    const engine::point from = see(sign.part("lamp"));
    // Drags the sign by its lamp, 70 upwards. A second and a half after letting go, the lamp must
    // still be within 12 of that height.
    drag(from, {from.x, from.y - 70});
    run(1500);
    EXPECT_NEAR(sign.part("lamp").content_bounds().centre().y, from.y - 70, 12) << "the room doesn't see to it";
}

TEST_F(an_added_thing, serves_as_its_table_says) {
    visit("cafeteria");
    room_item &glass = thing("glass_1"), &cooler = thing("cooler");
    room().drag.take_out(glass, true);
    // Asserted rather than expected, since what follows looks at the drink inside the inserted
    // glass.
    ASSERT_TRUE(cooler.insert_item(glass, insert_request()));
    run(1000);
    for (int drinks = 0; drinks < 8; ++drinks) touch(cooler, "touch_rect_1"), run(1500);
    EXPECT_EQ(glass.part("juice_back").alpha, 1);
    // The stream's offset_y of 7 is added to the usual height of the flow in the glass, -25.5.
    EXPECT_EQ(glass.part("flow").y, -25.5f + 7);
    // The tap names "stream" as its flow, so the glass shows that part's picture.
    EXPECT_EQ(glass.part<engine::picture>("flow").path(), "images/rooms/cafeteria/drink_machine/flow_tea.png");
    EXPECT_EQ(cooler.part("water").y_scale, 1) << "its tank is never empty";
    // The order of these matters: the tap first gives its own kind, chocolate; then the tea button
    // is pressed; after that the same tap must give tea, so the button's choice goes before the
    // tap's own kind.
    for (const auto& [tap, drink] :
         {std::pair("touch_rect_3", "chocolate"), {"touch_tea", "tea"}, {"touch_rect_3", "tea"}}) {
        touch(cooler, tap), run(1500);
        EXPECT_EQ(glass.part(drink + std::string("_back")).alpha, 1) << tap;
    }

    const hero_item& washed = invite(2, 600, 90);
    // The rag is placed with the id sponge but under another name, and must not take to the
    // character, while the one named sponge does.
    for (const auto& [name, is_sponge] : {std::pair("rag", false), {"sponge", true}}) {
        hold_over(thing(name), washed.content_bounds().centre());
        EXPECT_EQ(bool(thing(name).on_character), is_sponge) << "who shakes his head at a " << name;
    }

    room_item& machine = thing("machine");
    item_placement coin;
    coin.name = coin.id = "coin", coin.layer = "floor";
    coin.x = machine.x + 73, coin.y = machine.y - 115;
    // Gives the coin to the machine's state directly instead of dragging it there; without it
    // there would be nothing to buy with.
    ASSERT_TRUE(machine.state<cafeteria::vending_machine>().take(*room().add_item(coin)));
    run(2000);
    touch(machine, "food_soda_1");
    // The food that comes out is the first child of this layer. The cast to a reference throws if
    // that is no room item, which ends the test instead of reading something else.
    auto& soda = dynamic_cast<room_item&>(*machine.layer("inside")->children().front());
    // It comes out with the 20 degrees of the part that was touched, and rotate_straight turns it
    // upright within the next second and a half.
    EXPECT_EQ(soda.rotate_group->rotation, 20);
    run(1500);
    EXPECT_EQ(soda.rotate_group->rotation, 0);

    room_item& lemonade = thing("lemonade");
    finger(engine::touch_phase::began, see(lemonade)), run(400);
    // Held, the item is tilted by rotate_on_pick; letting go must bring it back to 0.
    EXPECT_EQ(lemonade.part("item").rotation, -74);
    finger(engine::touch_phase::ended, lemonade.content_bounds().centre()), run(400);
    EXPECT_EQ(lemonade.part("item").rotation, 0);

    // The list is_opened has one entry for each lid and the parts count from 1, so the true in
    // second place opens lid2.
    EXPECT_TRUE(thing("waste").part("lid2_opened").visible);
    EXPECT_FALSE(thing("waste").part("lid1_opened").visible);

    thing("sweets").eat_this(invite(1, 300, 90));
    run(4000);
    // Eaten up, it must be gone from the room altogether and not merely hidden.
    EXPECT_EQ(room().find("sweets"), nullptr);
}

TEST_F(an_added_thing, behaves_as_its_table_says) {
    visit("classroom");
    for (const auto& [planet, swings] : {std::pair("planet_3", true), {"planet_4", false}}) {
        touch(thing("sky"), planet), run(100);
        // Both planets can be touched, but only the one marked is_planet turns. The rotation is
        // read 100 ms after the tap, while it is still swinging.
        EXPECT_EQ(thing("sky").layer(planet)->rotation != 0, swings);
    }
    thing("moon").replays["set_pos"](20);
    // The position is added to the x from the table rather than put in its place.
    EXPECT_EQ(thing("moon").part("paralax_3").x, -50 + 20);
    finger(engine::touch_phase::began, see(thing("flies"))), run(500);
    // The particle type is registered under a name that ends in the item's own, flies, so the
    // picture of this tin is set apart from that of others. It is looked up while the tin is still
    // held.
    EXPECT_EQ(lib_pyrrix::GetParticleType("P_FOOD_CAN_PARTICLESflies")->imagePath.front(), "images/fish/f1_f1.png");
    finger(engine::touch_phase::ended, thing("flies").content_bounds().centre());

    visit("musicroom");
    // Both are of the kind mirror; is_on stands in the placement and so must light this one only.
    EXPECT_TRUE(thing("lit").part("shine_add").visible);
    EXPECT_FALSE(thing("mirror").part("shine_add").visible);

    visit("chemistryroom");
    touch(thing("booth"), "tube_button1");
    EXPECT_TRUE(thing("booth").part("tube_button3_shine").visible) << "what is neither red nor green is yellow";
    tap(see(thing("burner"))), tap(see(thing("toy")));
    EXPECT_TRUE(room().get_state("burner")["calls"].contains("turn"));
    // The toy is of the kind lavalamp, but its placement says lavalamp: false; a tap must then set
    // its sprite playing.
    EXPECT_TRUE(thing("toy").part<engine::sprite>("sprite_sheet").playing());

    visit("artroom");
    // The number in the counter's name is the color of the tube's paint_stain, 2. It has to be at
    // its limit before the finger comes down, as the pick-up is what looks at it.
    room().counters["stain_2"] = def_constants.max_stains_count;
    finger(engine::touch_phase::began, see(thing("tube"))), run(200);
    EXPECT_FALSE(thing("tube").part("tube_tilt").visible) << "there is enough of its colour";
    finger(engine::touch_phase::ended, thing("tube").content_bounds().centre());

    visit("gym");
    std::set<std::string> fruits;
    // The layer holds more than fruit, so what is no room item is skipped. Collecting ids in a set
    // makes the number of berries irrelevant.
    for (const auto& child : thing("bush").layer("front")->children())
        if (auto* fruit = dynamic_cast<room_item*>(child.get())) fruits.insert(fruit->id);
    // The flowers' fruit_id of 2 counts from 1 in the bush's list of raspberry and blueberry, so
    // all five bear the second.
    EXPECT_THAT(fruits, testing::ElementsAre("blueberry"));
    EXPECT_TRUE(thing("bush").get_obstacle_bounds.present());
    EXPECT_TRUE(thing("mud").owned<dirt>());
    // With check_only the ball is not put in; the answer just tells where it would go.
    const engine::point rim = thing("hoop").insert_item(thing("ball"), insert_request{.check_only = true}).place;
    // yMin and yMax are both 2, which leaves no choice of height, and drop_y_offset adds -90: the
    // ball would enter at -88.
    EXPECT_EQ(thing("hoop").to_local(rim).y, 2 - 90);

    visit("biologyroom");
    // Copied out first, because the item it belongs to is destroyed before it is called. The copy
    // must work without its item.
    const auto eaten = thing("snack").on_eat;
    room().destroy_and_remove_item(thing("snack"));
    eaten(invite(1, 500, 90));
    // The new snack has the old one's name but the kind from food_type, not the food_apple it was
    // placed as, and it belongs to the parent named in original_parent_idx.
    EXPECT_EQ(thing("snack").id, "food_banana");
    EXPECT_EQ(thing("snack").parent_idx, "side_table");
    // Subtracting the plant's own origin on the screen leaves the height of the pouring place
    // above it, so the two plants can be compared wherever they stand.
    const float usual = thing("plant").owned<poured_on>()->place().centre().y - thing("plant").to_content({}).y;
    EXPECT_NEAR(thing("fern").owned<poured_on>()->place().centre().y - thing("fern").to_content({}).y, -90, 1);
    EXPECT_NEAR(usual, -47, 1);

    visit("hall");
    // This kind lists no add_functions, unlike the mud in the gym, and still has to behave as
    // dirt.
    EXPECT_TRUE(thing("dirt_of_its_own").owned<dirt>());
    const engine::point blind = see(thing("window").part("shader"));
    // Pulls the blind down by 30; the moved_callback given in the placement must then note an
    // "open" call in the window's state.
    drag(blind, {blind.x, blind.y + 30});
    EXPECT_TRUE(room().get_state("window")["calls"].contains("open"));
}

// Checks that a container goes by its list of insertable items. A name in it may stand for a whole
// sort, such as fruit, trash or vegetable, or for a single kind, such as trash_8, which must not
// let trash_9 in.
TEST_F(an_added_thing, gets_only_what_it_lists) {
    const struct {
        // The taker is where the item is offered, lists is the thing whose list decides. They
        // differ for the bins: bin1 goes by the list of bin.
        const char *room, *taker, *lists;
        std::vector<std::string> names;
        const char *taken, *refused;
    } cases[] = {{"cafeteria", "bar_right_bin", "bar_right_bin", {"fruit", "lettuce"}, "food_apple", "food_tomato"},
                 {"cafeteria", "bar_right_bin", "bar_right_bin", {"trash"}, "trash_1", "food_apple"},
                 {"cafeteria", "bin1", "bin", {"trash_8"}, "trash_8", "trash_9"},
                 {"cafeteria", "side_table", "side_table", {"vegetable"}, "food_tomato", "food_apple"},
                 {"gym", "basket_table", "basket_table", {"snail"}, "snail", "ball"},
                 {"hall", "shreder", "shreder", {"paper_1"}, "paper_1", "paper_2"}};
    for (const auto& c : cases) {
        enter("scene_" + std::string(c.room));
        // Replaces the whole list that the room's table gave, after entering, so only the names of
        // the case count.
        thing(c.lists).control_data.insertable_items = c.names;
        const engine::point over = thing(c.taker).content_bounds().centre();
        for (const char* kind : {c.taken, c.refused}) {
            // Placed level with the taker's middle across the room, so that the distance is no
            // reason to refuse it.
            room_item& offered = add(kind, room().to_local(over).x, 100);
            // The comparison is between pointers, not letters. It works because kind is itself
            // copied from c.taken or c.refused; a name from elsewhere would need comparing as a
            // string.
            EXPECT_EQ(bool(thing(c.taker).insert_item(offered, insert_request{.check_only = true})), kind == c.taken)
                << c.taker << ": " << kind;
        }
    }
}

}  // namespace
