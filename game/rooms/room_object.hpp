// The stage of one room: its layers, its items and the lists by which they are found, and the state that outlives a
// visit. What happens in it is divided among its helpers: dragging, heroes, stains, and the searches of their own
// headers.
#pragma once

#include "game/rooms/living.hpp"
#include "game/rooms/room_drag.hpp"
#include "game/rooms/room_feeding.hpp"
#include "game/rooms/room_heroes.hpp"
#include "game/rooms/room_item.hpp"
#include "game/rooms/room_layout.hpp"
#include "game/rooms/room_stains.hpp"
#include "game/rooms/room_state.hpp"

class room_wrapper;

class room_object : public game_object {
public:
    // With `built` its items are built a few a step; it is called after the last one. Without it the room is whole at
    // once.
    struct building {
        std::function<void(float part)> progress;                  // the part of the way done in a step
        std::function<void()> built;
    };
    room_object(const room_layout& layout, room_wrapper& wrapper, building how);

    const room_layout& layout;
    const std::string room_name;
    room_wrapper& wrapper_ref;

    // Items by name: all of them here, in `items` those that stand in a layer of the room or are being carried.
    named<engine::ref<room_item>> items_array;
    living<room_item> container_objects, moveable_objects, obstacle_objects, bin_objects, char_door_objects;
    named<int> counters;                                           // living items by their count_idx
    named<living<room_item>> item_types;
    int moveable_counter = 0;                                      // the highest `pos` given
    room_item* find(std::string_view idx) const;                   // wherever it is

    room_item* add_item(const item_placement& placement, int variant = 0, bool restoring = false);
    void add_part(room_item& part);                                // of an item that is being built
    std::string get_unique_idx(std::string_view prefix, const game_object* holder = nullptr) const;
    void remove_item_from_arrays(room_item& item);                 // it lives on, but the room forgets it
    void destroy_and_remove_item(room_item& item);
    void remove_from_state(room_item& item);                       // for good, with what it holds

    // What the room remembers of an item: `part` joins what its entry holds, null forgets it all. Ignored while the room
    // loads or is being decorated, unless forced. Items don't write here themselves: see `room_item::remember`.
    void set_state(std::string_view idx, engine::json part, bool force = false);
    engine::json get_state(std::string_view idx) const;            // null: there is none
    void save_state() { state.save(); }
    room_state state;

    room_drag drag{*this};
    room_heroes heroes{*this};
    room_feeding feeding{*this};
    room_stains stains{*this};

    // The fall to a content point, and who stands in front of whom.
    void drop_item(room_item& item, float y, std::optional<float> x = {}, bool no_anim = false);
    void reorder_items(std::string_view idx = {}, std::optional<float> y = {});
    void reorder_items_in_containers();
    void reorder_room();                                           // the other layers, as in the layout
    room_item& floor_probe();                                      // an invisible thing to try places with

    void recalc_pos();                                             // numbers the drops anew, also in the file
    void post_create_next_frame();                                 // tells the items that were built with the room
    void enable(bool on);
    void on_position_update(float fraction);                       // of the way from its left end to its right end
    void slide_touch_ended();                                      // keeps the scroll place

    bool loading = true, loading_finished = false, is_destroying = false;
    double last_coins_progress_time = 0;

    void destroy() override;
    const char* kind() const override { return "room_object"; }

private:
    void build_some();
    void finish_building();
    void put_into_parent(room_item& item, const item_placement& placement);
    void follow_scroll(room_item& item);

    building how_;
    std::size_t built_ = 0;                                        // placements of the layout
    bool enabled_ = false;
    living<room_item> pos_update_items_, sound_update_items_;
};
