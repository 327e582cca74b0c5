/*
 * Ties each kind of clothing to the hero's fields and setters through member pointers in one
 * table, so that callers can treat dresses, hats and glasses alike. Pictures are found by a path
 * made from kind and number, ownership through the shop's catalogue and the database.
 */
#include "game/rooms/clothes.hpp"

#include <algorithm>

#include "engine/render/stored_picture.hpp"
#include "game/frame/lib_database.hpp"
#include "game/rooms/def_shop_items.hpp"

const clothes clothes::all[3] = {
    {"dress", "dresses", &hero_character::current_dress, &hero_record::current_dress, &hero_character::set_dress,
     &hero_character::set_dress_anim},
    {"hat", "hats", &hero_character::current_hat, &hero_record::current_hat, &hero_character::set_hat,
     &hero_character::set_hat_anim},
    {"glasses", "glasses", &hero_character::current_glasses, &hero_record::current_glasses, &hero_character::set_glasses,
     &hero_character::set_glasses_anim},
};

const clothes& clothes::of(std::string_view kind) {
    const auto* found = std::ranges::find(all, kind, &clothes::kind);
    // An unknown kind gets the first row, the dress, so the reference is valid for whatever text
    // comes in.
    return found == std::end(all) ? all[0] : *found;
}

std::string clothes::picture(int id) const {
    // Kind "hat" with id 7 gives images/clothes/hat_7.png.
    const std::string path = "images/clothes/" + std::string(kind) + "_" + std::to_string(id) + ".png";
    return engine::stored_pictures().contains(path) ? path : "";
}

bool clothes::is_owned(int id) const {
    const auto* item = def_shop_items::find("clothes", list, id);
    // A piece that the catalogue doesn't list counts as owned.
    return !item || item->is_free() || lib_database::is_item_owned("clothes", list, id);
}

bool clothes::is_rented(int id) const { return lib_database::is_item_rented("clothes", list, id); }
