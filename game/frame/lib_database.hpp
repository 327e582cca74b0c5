// The player's progress: coins, what is owned and rented, potions, minis, the album. One record in memory, one file.
// Changes reach the file a second after the last one; what is bought, won or rented at once.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/events.hpp"

namespace lib_database {

using engine::json;

// Identifiers are kept as texts: 7 and "7" are the same one.
class id {
public:
    id(int number) : text_(std::to_string(number)) {}
    id(std::string_view text) : text_(text) {}
    id(const std::string& text) : text_(text) {}
    id(const char* text) : text_(text) {}
    operator std::string_view() const { return text_; }
    bool operator==(std::string_view text) const { return text_ == text; }

private:
    std::string text_;
};

struct set_options {
    bool skip_autosave = false;   // goes out with the next write of any kind
    bool instant_save = false;
    bool skip_event = false;      // no "interface_event"
    std::string sub_category = {};
};

void init();                      // loads or makes the save; once
void save();                      // now; the game doesn't wait for the disk
const json& data();

// A null value removes the key. Coins never fall below 0.
void set_data(std::string_view category, const id& key, json value, const set_options& options = {});
json get_data(std::string_view category, const id& key);   // null: there is none
json get_data(std::string_view category, const id& key, const id& sub_key);
void inc_data(std::string_view category, const id& key, double delta, const set_options& options = {});

void set_stats_data(const id& key, json value, const set_options& options = {});
json get_stats_data(const id& key);
int coins();

// One write for everything that `changes` does; when it throws, nothing of it stays.
void in_one_write(const std::function<void()>& changes);
// Takes the price and does what it pays for, in one write. False, and nothing is changed: too few coins.
bool buy(int price, const std::function<void()>& gain);

// The decor chosen for an item of a room.
void set_room_data(std::string_view room, const id& item, int variant);
json get_room_data(std::string_view room, const id& item);

bool is_item_owned(std::string_view category, std::string_view sub, const id& item);
void save_owned_item(std::string_view category, std::string_view sub, const id& item, bool owned = true);

// Stocks: "potion_3", "ingredient_1". They never fall below 0; the new count is answered.
int get_potions_qty(const id& name);
int inc_potions_qty(const id& name, int delta = 1);
int get_minis_qty(const id& mini);
int inc_minis_qty(const id& mini, int delta = 1);
json get_mini_reward_status(const id& reward);             // null: never set
void set_mini_reward_status(const id& reward, bool opened);

// Rents. The global event "rented_item_event" tells that one has ended.
void save_rented_item(std::string_view category, std::string_view sub, const id& item);
bool is_item_rented(std::string_view category, std::string_view sub, const id& item);
std::int64_t rented_item_end_time(std::string_view category, std::string_view sub, const id& item);  // 0: not rented

}  // namespace lib_database
