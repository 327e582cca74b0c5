// Every prop of every room: walls, lamps, food, toys. It carries the properties that the room engine reads and one slot for
// each hook; what makes it a fridge or a frog is set by the installers of its kind, which may give it a state of their own.
#pragma once

#include <memory>
#include <typeindex>

#include "game/display/game_object.hpp"
#include "game/rooms/control_bounds.hpp"
#include "game/rooms/item_hooks.hpp"
#include "game/rooms/item_properties.hpp"
#include "game/rooms/item_records.hpp"
#include "game/rooms/replay.hpp"

class hero_item;
class room_object;

class room_item : public game_object, public item_properties, public item_hooks {
public:
    struct source {
        room_object& room;
        int variant = 0;                   // of an editable kind; 0: the stored one
        bool restoring = false;            // built with the room: post_create_next_frame comes later, from the room
        room_item* parent = nullptr;       // of a nested item
    };
    room_item(item_placement placement, const source& from);
    ~room_item() override;

    // What it is
    item_placement params;
    int current_id = 1;                    // variant
    engine::ref<room_object> room_ref;
    item_controls control_data;
    engine::json properties;               // as in the tables, for what only the kind reads
    std::string type;                      // "character" for heroes
    engine::group* rotate_group = this;    // everything that turns the item turns this
    virtual hero_item* as_hero() { return nullptr; }

    engine::group* layer(std::string_view name) const;  // null: it has none of that name
    engine::group* group(std::string_view name) const;

    // The private state of a kind, made by its installer and found again by its type.
    template <class T, class... A>
    T& own(A&&... arguments) {
        auto made = std::make_shared<T>(std::forward<A>(arguments)...);
        own_[typeid(T)] = made;
        return *made;
    }
    template <class T>
    T* owned() const {
        auto found = own_.find(typeid(T));
        return found == own_.end() ? nullptr : static_cast<T*>(found->second.get());
    }

    // Where it is
    engine::ref<room_item> parent_obj;     // the item that holds it
    std::string parent_idx;
    bool in_container = false;
    std::optional<float> p_x, p_y, p_r;    // its resting place, also while it is still on the way
    int pos = 1;                           // its last drop; breaks ties of the depth order
    std::optional<float> reorder_y;        // depth, when it isn't its y
    bool dropping = false;
    bool container_is_full = false;        // the search for a landing place passes it over
    engine::ref<room_item> in_bin;         // the open bin under it

    // How it is touched
    bool enabled = false;
    engine::ref<engine::display_object> is_focus;  // the part that holds the touch
    bool was_moved = false, first_touch = false;
    bool skip_on_move = false;             // set during a release: it isn't dropped
    bool dont_inflate = false;             // the same: at once back to its size
    std::string prev_parent;               // its holder when the present drag began
    std::optional<float> limit_y_max;      // as low as it may be dragged, in content coordinates
    double last_coins_progress_time = 0;
    engine::ref<room_item> bin_force_opened, force_opened;  // for whom the room opened this bin or door

    // The room passes the touches here; code may pass `forced` events of its own.
    bool take_touch(item_event event);
    hook<void(const item_event&)> on_move;                 // the room's answer to a drag
    hook<void(const drag_limits&)> on_limit_reached;
    void listen_on(engine::display_object& part);          // touches of the part are the item's
    void set_bounds();                     // new drag limits, after its size or its facing changed

    // Hands and mouths
    engine::ref<hero_item> is_in_hand, force_eat_char, on_character;
    bool dropping_holded_item = false, is_food_focus = false, is_eaten = false;

    // What outlives the visit
    engine::json save_params;              // the kind's own, saved with its place
    engine::json state_entry() const;
    void save();
    // What its saved entry may call, and nothing else: replays["set_cover"] = replay::from([&](float y) {…});
    // One that answers true has put the item in its place. "open" and "turn" call the hooks of that name.
    named<replay_function> replays;
    // Tells the room through the callback that the tables name for `parameter`; without one nothing happens.
    void report(std::string_view parameter = "callback", const engine::json& value = {}, bool force = false);

    void enable(bool on);
    void set_shadow(bool on = true, bool follow_fall = false);
    void sound_pos_update();               // its sound fades with the distance off screen

    void destroy() override;
    const char* kind() const override { return "room_item"; }

private:
    std::map<std::type_index, std::shared_ptr<void>> own_;
};
