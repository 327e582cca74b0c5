// Decoration mode: everything that can be carried is put away, doors shut and lamps go out, and each thing that comes
// in several looks has a button to try them on. What is only tried is gone when the mode ends.
#pragma once

#include <optional>
#include <string>

#include "engine/life.hpp"

class edit_button;
class room_item;
class room_object;
class room_wrapper;

class room_decoration {
public:
    explicit room_decoration(room_wrapper& wrapper) : wrapper_(wrapper) {}

    void edit(bool on);
    void put_away_new(room_item& item) const;              // also what comes into the room meanwhile is put away
    void on_edit_touch(bool on);                           // times the visit
    void activate(edit_button& button);                    // and closes the one before
    void forget_button() { last_edit_button_ = nullptr; }  // the room is gone

private:
    void begin(room_object& room);
    void end(room_object& room);
    void add_buttons(room_object& room);

    room_wrapper& wrapper_;
    bool is_on_ = false;
    engine::ref<edit_button> last_edit_button_;
    std::optional<double> edit_start_time_;                // ms since launch
};

// Builds the item anew in another look; what it holds stays in it. Null: there is no such item.
room_item* replace_item(room_object& room, const std::string& name, int variant);
