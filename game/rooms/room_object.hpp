// The stage of one room: its layers, its items and the lists by which they are found, and the state that outlives a visit.
// What the player does in it is divided among its helpers: dragging, landing, heroes and stains.
#pragma once

#include "game/rooms/room_heroes.hpp"
#include "game/rooms/room_item.hpp"
#include "game/rooms/room_layout.hpp"
#include "game/rooms/room_stains.hpp"
#include "game/rooms/room_state.hpp"

class room_wrapper;
class room_game;

class room_object : public game_object {
public:
    // With a game the items are built a few a step, and the game's loading queue goes on after the last one;
    // without one the room is whole at once.
    room_object(const room_layout& layout, room_wrapper& wrapper, room_game* loading_game);
    ~room_object() override;

    const room_layout& layout;
    room_wrapper& wrapper_ref;
    std::string room_name;

    // Items by name: all of them, and (in `items`) those that stand in a layer of the room or are being carried.
    named<engine::ref<room_item>> items_array;
    living<room_item> container_objects, moveable_objects, obstacle_objects, bin_objects, char_door_objects;
    named<int> counters;                                           // living items by their count_idx
    named<living<room_item>> item_types;
    int moveable_counter = 0;                                      // the last `pos` given

    room_item* find(std::string_view idx) const;                   // wherever it is

    room_item* add_item(const item_placement& placement, int variant = 0, bool restoring = false);
    std::string get_unique_idx(std::string_view prefix, const game_object* holder = nullptr) const;
    void remove_item_from_arrays(room_item& item);
    void destroy_and_remove_item(room_item& item);
    void remove_from_state(room_item& item);                       // for good, with what it holds

    // What the room remembers. Ignored while it loads or is being decorated, unless forced; null forgets the entry.
    void set_state(std::string_view idx, engine::json entry, bool force = false);
    engine::json get_state(std::string_view idx) const;
    room_state state;
    void save_state();
    bool loading = true, loading_finished = false, is_destroying = false;

    room_heroes heroes;
    room_stains stains;

    // The fall to a content point, and who stands in front of whom.
    void drop_item(room_item& item, float y, std::optional<float> x, bool no_anim);
    void reorder_items(std::string_view idx = {}, std::optional<float> y = {});
    void reorder_items_in_containers();
    void reorder_room();

    void enable(bool on);
    void on_position_update(float fraction);
    void slide_touch_ended();

    const char* kind() const override { return "room_object"; }
};
