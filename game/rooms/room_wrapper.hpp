// The frame in which a room is shown: it scrolls under the finger, flings and settles, slides up to uncover the hero
// shelf, and builds the room anew when the magic broom has swept it.
#pragma once

#include "engine/recent_way.hpp"
#include "game/rooms/hero_shelf.hpp"
#include "game/rooms/room_decoration.hpp"
#include "game/rooms/room_object.hpp"

class room_wrapper : public game_object {
public:
    explicit room_wrapper(const room_layout& layout);

    // Building, in this order; the room calls `built` when its last item stands.
    void add_room(room_object::building how);
    void add_inventory();
    void init_after_creating();

    const room_layout& layout;
    room_object* room() const { return item<room_object>("room"); }
    hero_shelf* inventory() const { return item<hero_shelf>("inventory"); }

    bool enabled = false;
    bool update_room = false;              // the room hears how far it is scrolled, every frame
    bool inventory_open = false;
    bool edit_mode = false;                // its state ignores what changes
    room_decoration decoration{*this};

    // Scrolling. The layer "back" holds the room; its x runs from 0 at the room's left end to right_end().
    engine::group& back() const { return *layer("back"); }
    engine::group& front() const { return *layer("front"); }
    float visible_width() const;
    float position() const;
    float right_end() const { return limit_min_; }  // the position that shows it
    void move(float dx);
    void scroll_to(float x);               // at once
    void slide_to(float x, double ms, engine::easing shape, std::function<void(bool completed)> done, double delay = 0);
    void stop_slideout(bool force = false);  // a fling; forced also the way back from the edge

    void enable(bool on);
    void open_inventory(bool open);
    void close_shelf();                    // and the button that opened it
    void clean_room();

    void destroy() override;
    const char* kind() const override { return "room_wrapper"; }

private:
    void init_room();
    void report_position();
    bool on_touch(const engine::touch_event& event);
    bool catches(const engine::touch_event& event, const engine::display_object& part);
    bool glides_away(const engine::display_object& part);
    void release(float x, double now);
    void rebuild();

    float room_offset_ = 0;                // beside notches the room lies further in
    float limit_min_ = 0;
    bool hiding_dampeners_ = false;        // on the way back from beyond an edge
    float seen_at_ = 0;                    // in the latest step
    engine::recent_way way_;

    struct {
        bool on = false;
        float start_x = 0, last_x = 0, delta = 0;  // points
        double time = 0, previous = 0;             // ms of the last two events
    } drag_;
};
