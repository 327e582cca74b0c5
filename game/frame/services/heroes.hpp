// What earlier folders call in game/heroes: who the heroes are, one of them, their shelf. Without it rooms are empty.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/frame/hook.hpp"

class hero_character;
class hero_shelf;
class room_object;
class room_wrapper;

// A hero's row in the roster; its number counts from 1.
struct hero_record {
    int current_animal = 1;
    float sort_index = 0;
    std::string name;
    int current_dress = 0, current_hat = 0, current_glasses = 0;  // 0: none
    std::string current_room;                 // empty: on the shelf
    int price = 0;                            // coins; 0: free
    bool dont_show = false;
    std::string potion_effect;
    double potion_time = 0;                   // ms since launch
    std::optional<int> before_hazmat, before_hazmat_hat, before_hazmat_glasses;  // 0: none was worn
};

namespace services {

struct roster_service {
    hook<void()> load;               // who the heroes are, once it is known which saved game goes on
};
inline roster_service heroes_roster;

struct character_service {
    hook<std::unique_ptr<hero_character>(int id)> new_character;
};
inline character_service lib_character;

struct inventory_service {
    std::vector<hero_record> array_of_characters;       // by number; also those that are never shown
    hook<void()> save_data;
    hook<std::unique_ptr<hero_shelf>(room_object&, room_wrapper&, int dont_show_char_id)> new_inventory;

    hero_record* find(int id) {
        return id >= 1 && id <= int(array_of_characters.size()) ? &array_of_characters[id - 1] : nullptr;
    }
};
inline inventory_service lib_inventory;

}  // namespace services
