// What the room engine needs of game/heroes, which fills these hooks in its `load()`: making a hero, the roster, the
// shelf. Without them rooms are simply empty of heroes.
#pragma once

#include <memory>
#include <string>

#include "game/frame/hook.hpp"
#include "game/rooms/hero_character.hpp"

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

// The strip of heroes under a room.
class hero_shelf : public game_object {
public:
    using game_object::game_object;
    virtual void insert_item(hero_item& hero) = 0;      // dropped here from the room
    virtual void remove_item(hero_item& hero) = 0;      // lifted off
    virtual void show(bool open) = 0;
    virtual void is_shown(bool open) = 0;               // the room's slide has ended
    virtual bool scroll_busy() const = 0;               // heroes are still sliding in or out
    virtual bool scrolls() const = 0;
    virtual void take_touch(const engine::touch_event& running) = 0;  // scrolls on with it
};

namespace services {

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
