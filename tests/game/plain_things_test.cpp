// Things that lack what isn't always there stand in their rooms all the same, and do the rest.
#include <gmock/gmock.h>

#include "game/collections/load.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/minigames/load.hpp"
#include "game/particles/load.hpp"
#include "game/rooms/item_parts.hpp"
#include "tests/game/other_tables.hpp"
#include "tests/game/visiting.hpp"

namespace {

using engine::json;

// By tables and kinds: the parts of the drawing and the properties that are left out.
const json left_out = json::parse(R"({
 "common": {"window": ["outside", "shader", "curtain_l_touch"]},
 "hall": {"tv": ["tv3", "tv5", "games"], "bell": ["clapper"], "shreder": ["paper"], "xmas_tree": ["decoration_4"],
          "aquarium_food": ["particle_def"]},
 "wardrobe": {"bin": ["back"]},
 "gym": {"school_door": ["mistletoe_opened", "mistletoe_closed", "button"], "bush_1": ["particles_y", "snow_particles_y"],
         "oak_tree": ["snow_1", "fruit", "leaves", "places"], "pony": ["glow"], "whistle_1": ["touch_sound"],
         "eggplant_pot": ["pour_field"]},
 "cafeteria": {"clock": ["hour"], "water_cooler": ["bubble", "bottle"], "bar_left": ["foods"]},
 "classroom": {"clock": ["pointer_s"], "space": ["planet_3_shine"], "chalk": ["touched", "writing_sounds"],
               "sponge": ["touched", "cleaning_sounds"], "geometry_cone": ["id"], "geometry": ["touch_sound"],
               "stickers_board": ["whale"], "terrarium": ["animal", "feeding_sound"]},
 "artroom": {"brush1": ["in_cup"]},
 "chemistryroom": {"changing_tube": ["christmas"]},
 "musicroom": {"curtain_middle": ["hides"], "stage_stand": ["microphone"]}
})");

// Cuts the tables down before the game reads them. For each kind in left_out, the named parts go
// from the drawings, and the named parts and properties go from the items of that table.
struct plain_tables : protected other_tables {
    plain_tables() {
        for (const auto& [table, kinds] : left_out.items()) {
            change("data/parts.json", [&](json& drawings) {
                // A drawing is matched by the beginning of its name, so "rooms/hall/tv" also
                // covers drawings whose names go on after that.
                for (auto& [drawing, parts] : drawings.items())
                    for (const auto& [kind, names] : kinds.items())
                        if (drawing.starts_with("rooms/" + table + "/" + kind)) take_out(parts, names);
            });
            change("data/rooms/" + table + "/items.json", [&](json& entries) {
                for (const auto& [kind, names] : kinds.items()) {
                    // Some kinds may have drawings but no entry of their own in this table;
                    // indexing them would add an empty one.
                    if (!entries.contains(kind)) continue;
                    // In a merge patch null removes a key, so the property is really absent
                    // afterwards and not merely null.
                    for (const std::string name : names)
                        entries[kind].merge_patch({{"properties", {{name, nullptr}}}});
                    take_out(entries[kind]["parts"], names, only_holds_others);  // what it says of others may stay
                }
            });
        }
    }
    // With what is in them.
    static void take_out(json& parts, std::set<std::string> names, bool (*stays)(const json&) = nullptr) {
        // The set of names is a copy because it grows: a part that is dropped adds its own name,
        // so that whatever lies "in" it is dropped too. Taking "back" out of the bin takes a part
        // in "back", and then a part in that one. This is a single pass, so it relies on holders
        // being listed before what they hold. A part that stays approves is kept whatever its
        // name.
        json kept = json::array();
        for (const json& part : parts)
            if ((stays && stays(part)) || (!names.contains(part.at("name")) && !names.contains(part.value("in", ""))))
                kept.push_back(part);
            else names.insert(part["name"]);
        parts = kept;
    }
};

// The order of the bases matters: plain_tables is built first, so the tables are already cut when
// visiting is constructed.
class plain_things : protected plain_tables, public visiting {
protected:
    plain_things() {
        collections::load(), minigames::load(), particles::load();
        remember("hall", R"({"items": {}})");    // without its intro
    }
    ~plain_things() override { EXPECT_THAT(errors, testing::IsEmpty()); }

    // Puts an item through what a player can do with it: a whole touch from began to ended, then
    // open and turn, on and off. A container for characters gets one first. The waits let the
    // animations run into the parts that are gone.
    static void play_with(room_item& item) {
        if (item.is_char_container) item.insert_item(invite(1, 300, 100), insert_request{.no_anim = true});
        item_event event;
        event.item = &item, event.part = event.target = &item;
        for (auto phase : {engine::touch_phase::began, engine::touch_phase::moved, engine::touch_phase::ended}) {
            event.phase = phase;
            item.on_touch(event);
            run(200);
        }
        for (bool on : {true, false}) item.open(on, false), item.turn(on, false), run(1000);
    }
};

TEST_F(plain_things, stand_in_their_rooms) {
    if (!runs_here()) return;
    enter("scene_hall");
    tavrin_settings.item_packs["christmas"] = true;
    // A list to tick off: a kind is erased once an item of it has been played with. What is left
    // at the end was met in no room, which fails the test, so a kind renamed in the tables can't
    // slip out of it unnoticed. The items are gone through in a copied map, as playing may change
    // the room's own. An item without a def belongs to the table of its room.
    json found = left_out;
    for (const std::string& name : room_layout::rooms()) {
        enter("scene_" + name);
        for (const auto& [table, kinds] : left_out.items())
            for (const auto& [kind, names] : kinds.items())
                for (const auto& [idx, item] : std::map(room().items_array.begin(), room().items_array.end()))
                    if (item && item->is_called(kind) && (item->params.def.empty() ? name : item->params.def) == table)
                        play_with(*item), found[table].erase(kind);
        // Leaves time for what the touches have set off, so that late errors still fall into this
        // test.
        run(7000);
    }
    for (const auto& [table, kinds] : found.items()) EXPECT_THAT(kinds, testing::IsEmpty()) << table;
}

TEST_F(plain_things, do_the_rest) {
    if (!runs_here()) return;
    enter("scene_cafeteria");
    room_item &glass = thing("glass_1"), &cooler = thing("water_cooler");
    room().drag.take_out(glass, true);
    ASSERT_TRUE(cooler.insert_item(glass, insert_request()));
    run(1000);
    // The taps take turns: even ones use touch_rect_2 and expect juice, odd ones touch_rect_1 and
    // expect water. Eight rounds show that the glass goes on being filled though the cooler has
    // lost its bottle and bubble.
    for (int drinks = 0; drinks < 8; ++drinks) {
        tap(see(cooler.part(drinks % 2 ? "touch_rect_1" : "touch_rect_2"))), run(1500);
        EXPECT_EQ(glass.part(drinks % 2 ? "water_back" : "juice_back").alpha, 1) << "there is no bottle to fill it up";
    }

    enter("scene_hall");
    // The other way to cope with a missing part: without "paper" the shreder, and without "back"
    // the bin, refuse what is put into them.
    EXPECT_FALSE(thing("shreder").insert_item(thing("paper_1"), insert_request())) << "it would hang in the air";
    enter("scene_wardrobe");
    EXPECT_FALSE(thing("bin").insert_item(add("stool", thing("bin").x, 100), insert_request()));
}

}  // namespace
