#include "game/devtools/cheats.hpp"

#include "game/frame/def_potions.hpp"
#include "game/frame/lib_database.hpp"

void cheats::give_potions() {
    lib_database::in_one_write([] {
        for (const int id : def_potions::potion_order())
            lib_database::inc_potions_qty(def_potions::get(id).database_name(), 99);
    });
}
