#include "game/items/chemistryroom/eatable_potion.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/rooms/room_object.hpp"

namespace chemistryroom {

engine::image& add_reduced(engine::group& to, const std::string& picture, float scale, engine::point size) {
    auto& made = to.add<engine::image>(picture, size.x, size.y);
    made.w *= scale, made.h *= scale;
    return made;
}

engine::image& add_bottle(engine::group& to, const potion_def& potion) {
    auto& bottle = add_reduced(to, potion.picture(), bottle_scale, {potion.width, potion.height});
    bottle.anchor_y = 1;
    return bottle;
}

void add_bottle_shadow(engine::group& to, const potion_def& potion, float y) {
    auto& shadow = add_reduced(to, potion.shadow_picture(), bottle_scale + 0.02f,
                               {potion.shadow_width, potion.shadow_height});
    shadow.y = y;
    shadow.alpha = 0.8f;
}

item_placement eatable_potion(room_object& room, const potion_def& potion) {
    item_placement bottle;
    bottle.id = "eatable_potion";
    bottle.name = bottle.id + "_" + std::to_string(++room.counters["potion_cnt"]);
    bottle.data["properties"] = {{"potion_index", potion.id}};
    return bottle;
}

const potion_def& potion_in(const room_item& bottle) { return def_potions::get(bottle.properties.at("potion_index")); }

void add_eatable_potion_functions(room_item& bottle) {
    add_bottle(*bottle.layer("potion"), potion_in(bottle));
    bottle.potion_name = potion_in(bottle).potion_name;
}

}  // namespace chemistryroom
