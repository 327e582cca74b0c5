/*
 * Lays out a slot for each ingredient in its given order and keeps the slots by id, so that others
 * can find the one they deliver to. A touch bounces the slot and hints at the button. On the frame
 * after creation, slots of newly gained ingredients shine.
 */
#include "game/items/chemistryroom/closet_ingredients.hpp"

#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/chemistryroom/eatable_potion.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/hint.hpp"
#include "game/ui/lib_transitions.hpp"

namespace chemistryroom {

ingredients_closet::ingredients_closet(room_item& closet) : closet_(closet) {
    constexpr int columns = 3;
    int place = 0;
    for (const int ingredient : def_ingredients::ingredients_order()) {
        // Rows of three: place 4 is column 1 of row 1, at x 0 and y 58 - 141 = -83.
        add_slot(ingredient, {float(place % columns - 1) * 50, float(place / columns) * 58 - 141});
        ++place;
    }
    closet.listen_on(closet);
    closet.on_touch = [this](const item_event& event) { if (event.ended()) touched(event); };
    closet.post_create_next_frame = [this] { show_news(); };
}

void ingredients_closet::add_slot(int id, engine::point at) {
    const ingredient_def& ingredient = def_ingredients::get(id);
    auto& slot = closet_.layer("ingredients")->add<stock_slot>(ingredient.database_name(), stock_slot::badge{20.9f, -2});
    slot.x = at.x, slot.y = at.y;
    add_reduced(slot.back(), "images/minigames/chemistry/potion_making/device01_shadow.png", 0.52f).y = ingredient.shadow_y;
    auto& picture = add_reduced(slot.back(), ingredient.picture(), 0.56f, {ingredient.width, ingredient.height});
    picture.anchor_y = 1;
    picture.y = ingredient.offset_y;
    slot.set_picture(picture);
    closet_.listen_on(slot);
    slots_[id] = &slot;
}

void ingredients_closet::touched(const item_event& event) {
    // Null when the closet was touched beside its slots; sound and hint follow all the same.
    if (auto* slot = dynamic_cast<stock_slot*>(event.part)) slot->bounce();
    sounds::play_sound(closet_.properties.value("touch_sound", ""));
    hint_at_button(closet_);
}

void ingredients_closet::show_news() {
    const engine::json gained = engine::scenes::variable("ingredients_tab");
    if (!gained.is_array()) return;
    // Ids without a slot are skipped; the index operator would add a null pointer for them.
    for (const int ingredient : gained.get<std::vector<int>>())
        if (slots_.contains(ingredient)) slots_[ingredient]->shine();
    // Emptied once shown, so that the same news doesn't shine again next time.
    engine::scenes::set_variable("ingredients_tab", engine::json::array());
}

void add_closet_ingredients_functions(room_item& closet) { closet.own<ingredients_closet>(closet); }

}  // namespace chemistryroom
