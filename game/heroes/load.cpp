/*
 * Fills the service slots through which rooms load and save the roster and create heroes and
 * shelves, without knowing the classes behind them. It must run before any of these slots is used.
 */
#include "game/heroes/load.hpp"

#include "game/frame/services/heroes.hpp"
#include "game/heroes/hero.hpp"
#include "game/heroes/inventory.hpp"
#include "game/heroes/lib_inventory.hpp"

void heroes::load() {
    services::heroes_roster.load = lib_inventory::init;
    services::lib_inventory.save_data = lib_inventory::save_data;
    services::lib_inventory.new_inventory = [](room_object& room, room_wrapper& wrapper, int dont_show_char_id) {
        return std::make_unique<inventory>(room, wrapper, dont_show_char_id);
    };
    services::lib_character.new_character = [](int number) { return std::make_unique<hero>(number); };
}
