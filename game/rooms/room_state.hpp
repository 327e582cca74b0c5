// What a room remembers between visits, in a file named like the room: an entry for every item that the player moved,
// switched or made, the scroll place, and lists that behaviours keep for the whole room. Ten seconds after a change the
// file has it, so that not even a power cut costs more.
#pragma once

#include <string>
#include <string_view>

#include "engine/events.hpp"
#include "engine/timers.hpp"

class room_state : public engine::mortal {
public:
    explicit room_state(std::string room_name);           // reads the file; one that can't be read is set aside

    engine::json& items() { return data_["items"]; }      // entries by item name
    const engine::json* find(std::string_view idx) const;
    void merge(std::string_view idx, engine::json part);  // what it doesn't name stays: place, params, each call
    void forget(std::string_view idx);

    engine::json value(std::string_view key) const;       // of the whole room
    void set_value(std::string_view key, engine::json value);

    void mark_changed();
    bool changed() const { return changed_; }
    void save();                                          // only what has changed; the game doesn't wait for the disk

private:
    std::string room_name_;
    engine::json data_;
    bool changed_ = false;
    engine::timer save_later_;
};
