// Every prop of every room: walls, lamps, food, toys. It carries the properties that the room engine reads and one slot
// for each hook; what makes it a fridge or a frog is set by the installers of its kind, which may give it a state of
// their own.
#pragma once

#include <memory>
#include <typeindex>

#include "engine/while_alive.hpp"
#include "game/display/game_object.hpp"
#include "game/rooms/control_bounds.hpp"
#include "game/rooms/fall_shadow.hpp"
#include "game/rooms/item_hooks.hpp"
#include "game/rooms/item_properties.hpp"
#include "game/rooms/item_records.hpp"
#include "game/rooms/item_touch.hpp"
#include "game/rooms/replay.hpp"

class room_object;

// What an item owns in private: it ends with the item, whatever it is made of.
template <class T>
struct private_state : engine::mortal, T {
    template <class... A>
    explicit private_state(A&&... arguments) : T(std::forward<A>(arguments)...) {}
};
template <std::derived_from<engine::mortal> T>
struct private_state<T> : T {
    using T::T;
};

class room_item : public game_object, public item_properties, public item_hooks {
public:
    struct source {
        room_object& room;
        int variant = 0;                   // of an editable kind; 0: the stored one
        bool restoring = false;            // built with the room: post_create_next_frame comes later, from the room
        room_item* parent = nullptr;       // of a nested item
    };
    room_item(item_placement placement, const source& from);

    // What it is
    item_placement params;
    int current_id = 1;                    // variant
    bool is_part;                          // of another item, and built with it
    engine::ref<room_object> room_ref;
    item_controls control_data;
    engine::json properties;               // as in the tables, for what only the kind reads
    std::string type;                      // "character" for heroes
    engine::group* rotate_group = this;    // everything that turns the item turns this
    virtual hero_item* as_hero() { return nullptr; }

    // By which names tables mean it: its own, that of its kind, and those of the kinds that this is `like`.
    bool is_called(std::string_view name) const;
    bool accepts(const room_item& thing) const;  // by its insertable_items

    const named<engine::json>& part_data() const { return part_data_; }  // the same of its parts, by their names
    const engine::json& part_data(std::string_view part) const;  // an empty record when the tables say nothing of it

    // A part that its kind can't do without: throws "copier has no part lid" when the drawing lacks it. What a drawing
    // may leave out is asked for by item("lid"), which is null then.
    template <class T = engine::display_object>
    T& part(std::string_view name) const {
        if (T* found = item<T>(name)) return *found;
        report_missing(name);
    }

    // The private state of a kind, made by its installer and found again by its type; a second one of that type would
    // take the first from under its behaviour, so it throws. One that hears events or has timers of its own derives
    // from engine::mortal; they end with the item.
    template <class T, class... A>
    T& own(A&&... arguments) {
        if (owned<T>()) report_second_owner();
        auto made = std::make_unique<private_state<T>>(std::forward<A>(arguments)...);
        T& state = *made;
        own_[typeid(T)] = std::move(made);
        return state;
    }
    template <class T>
    T* owned() const {
        auto found = own_.find(typeid(T));
        return found == own_.end() ? nullptr : static_cast<private_state<T>*>(found->second.get());
    }
    // That of a kind which others count on: throws when its table gives it another behaviour.
    template <class T>
    T& state() const {
        if (T* found = owned<T>()) return *found;
        report_missing_state();
    }
    template <class T>
    bool disown() { return own_.erase(typeid(T)) > 0; }

    // Who has it: the room, another item, or nobody while he stands on the shelf. That one lists it among its `items` and
    // ends it with itself. What is only passing, as through a net or back to its holder, still belongs where it did.
    enum class stay { for_good, in_passing };
    void move_to(game_object* holder, stay how = stay::for_good);
    const engine::ref<game_object>& held_by = held_by_;
    const engine::ref<room_item>& parent_obj = parent_obj_;  // the item where it belongs
    const std::string& parent_idx = parent_idx_;             // as files name it
    const bool& in_container = in_container_;                // and it can be taken out again

    // Where it is
    std::optional<float> p_x, p_y, p_r;    // its resting place, also while it is still on the way
    int pos = 1;                           // its last drop; breaks ties of the depth order
    std::optional<float> reorder_y;        // depth, when it isn't its y
    bool dropping = false;
    bool is_on = false;                    // of what `turn` switches
    bool container_is_full = false;        // the search for a landing place passes it over
    engine::ref<room_item> in_bin;         // the open bin under it
    engine::ref<engine::group> inside_layer;

    // How it is touched
    bool enabled = false;                  // the room is played in: neither decorated nor being left
    bool busy = false;                     // it flies, is drunk from or sold, and heeds no finger until that is over
    engine::ref<engine::display_object> is_focus;  // the part that holds the touch
    bool was_moved = false;
    bool handed_out = false;               // by a dispenser, to the finger that holds it: it lay nowhere
    bool is_at_work = false;               // the room doesn't scroll away with whom it works on
    bool dont_inflate = false;             // set during a release: at once back to its size
    std::string prev_parent;               // its holder when the present drag began
    std::optional<float> limit_y_max;      // as low as it may be dragged, in content coordinates
    double last_coins_progress_time = 0;
    bool bin_force_opened = false, force_opened = false;  // this bin or door, by the room, for what is held over it
    engine::play_id pick_drop_sound_channel;

    bool heeds_fingers() const { return enabled && !busy; }

    // The room passes the touches here; code may pass `forced` events of its own.
    bool take_touch(const item_event& event) { return touch_.handle(event); }
    void let_go();                         // drops it where it is, as a finger would
    hook<void(const item_event&)> on_move;                 // the room's answer to a drag
    hook<void(const drag_limits&)> on_limit_reached;
    void listen_on(engine::display_object& part);          // touches of the part are the item's
    void set_bounds() { touch_.set_bounds(); }

    // What can also be tapped is picked up only once the finger has moved.
    enum class pick { not_yet, now, never };
    virtual bool picked_on_move() const { return on_tap.present(); }
    virtual pick pick_up(const item_event&, bool far_enough) { return far_enough ? pick::now : pick::not_yet; }
    virtual void touch_began(const item_event&) {}
    virtual void touch_over(const item_event&) {}

    // Hands and mouths
    engine::ref<hero_item> is_in_hand, force_eat_char, on_character;
    bool dropping_holded_item = false, is_food_focus = false, is_eaten = false;
    // Whoever wants a thing that is let go asks this first: another hand, mouth or paw may have it already.
    bool may_be_taken() const { return !busy && !is_in_hand && !dropping_holded_item; }

    // What outlives the visit. All of it goes into the one entry that the room keeps for the item, side by side:
    // - its place, when the player drops it; the room sees to that.
    // - calls. `remember` writes down a function of `replays` with its arguments, and the next visit makes that call:
    //       vase.replays["set_decoration"] = replay::from([&vase](int n) { … });
    //       vase.remember("set_decoration", n);
    //   "open" and "turn" are always there and run the hooks of that name: phone.remember("turn", phone.is_on);
    // - values that the kind itself reads back, already in its installer: dirt.save_param("alpha", 0.5f);
    // While the room is being built or decorated, calls and places are not written; values always are.
    named<replay_function> replays;        // all that a file can reach; one that answers true has placed the item
    template <class... A>
    void remember(std::string_view function, const A&... arguments) {
        remember_call(function, engine::json::array({engine::json(arguments)...}));
    }
    void remember_call(std::string_view function, engine::json arguments, remembering how = {});
    void forget_call(std::string_view function) { remember_call(function, nullptr, {.force = true}); }
    bool recall(bool last = false);        // makes the calls, those of `restore_last` or the others; true: it is placed

    engine::json save_params = engine::json::object();
    void save_param(std::string_view key, engine::json value);  // null forgets it
    template <class T>
    T saved_param(std::string_view key, T otherwise) const {    // a file may hold anything
        try {
            return save_params.value(key, otherwise);
        } catch (const engine::json::exception&) {
            return otherwise;
        }
    }

    virtual engine::json state_entry() const;                   // its place
    void save();
    // For what the tables decide: remembers what the callback says that they name for `parameter`; without one, nothing.
    void report(std::string_view parameter = "callback");

    void enable(bool on);
    void appear();                         // fades in; what is saved meanwhile has its full alpha
    void set_shadow(bool on = true, bool follow_fall = false) { shadow_.set(on, follow_fall); }
    bool shadow_mode() const { return shadow_.on(); }
    void sound_pos_update();               // its sounds fade with the distance off screen
    void hold_sound(engine::play_id started) override;

    float rotation_now() const { return p_r.value_or(rotate_group->rotation); }
    engine::box bounds_without_shadow() const;  // in content coordinates, like the next two
    engine::box turned_bounds(float angle) const;
    area measure(const control_bounds& bounds, std::optional<float> column = {}) const;  // on the part that they name
    virtual engine::point get_origin_offset(const engine::box& drawn) const;  // from the middle of its bounds

    void destroy() override;
    const char* kind() const override { return "room_item"; }

protected:
    float full_alpha() const;
    void add_holder(engine::json& position) const;
    fall_shadow shadow_{*this};

private:
    [[noreturn]] void report_missing(std::string_view part) const;
    [[noreturn]] void report_missing_state() const;
    [[noreturn]] void report_second_owner() const;
    void install(const std::vector<std::string>& add_functions);

    engine::ref<game_object> held_by_;
    engine::ref<room_item> parent_obj_;
    std::string parent_idx_;
    bool in_container_ = false;
    item_touch touch_{*this};
    named<std::string> callbacks_;         // room callbacks by parameter
    std::vector<std::function<void()>> super_on_destroys_;
    std::map<std::type_index, std::unique_ptr<engine::mortal>> own_;
    named<engine::json> part_data_;
    std::vector<std::string> patterns_;
    float curr_volume_ = 1;
};
