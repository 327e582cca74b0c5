#include "game/minigames/fruits/fruits_menu.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/price_tag.hpp"
#include "game/minigames/fruits/row_sounds.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/meant_taps.hpp"
#include "game/ui/payment.hpp"

namespace fruits {

namespace {
constexpr float size = 0.5f;
}

fruits_menu::fruits_menu() : shelf_menu("fruits_show_fruits", 100) {
    let_sound(shelf(), "fruits_select_move", "fruits_select_move");
    std::vector<const fruit_def*> row;
    for (const fruit_def& each : definitions::get().fruits) row.push_back(&each);
    std::ranges::sort(row, {}, &fruit_def::sort_index);
    for (const fruit_def* each : row) new_fruit(*each);
    shelf().content().x = -item("fruit_" + std::to_string(row.front()->id))->x / 2;  // there is more at both ends
}

void fruits_menu::new_fruit(const fruit_def& fruit) {
    constexpr float line = 110;
    auto& entry = add_entry(size * fruit.width);
    entry.y = line;
    auto& picture = entry.add<engine::image>(fruit.picture, size * fruit.width, size * fruit.height);
    picture.anchor_y = 1;
    picture.touch = [this, &fruit](const engine::touch_event& e) { return touch_fruit(fruit, e); };
    items["fruit_" + std::to_string(fruit.id)] = entry;
    if (!fruit.locked) return can_be_chosen(entry);
    auto& price = add_item<price_tag>("price_" + std::to_string(fruit.id), entry, def_constants.fruits_price);
    price.y = -35;
    price.touch = [this, &fruit](const engine::touch_event& e) { return touch_price(fruit, e); };
}

// ---- the finger ----------------------------------------------------------------------------------------------------

bool fruits_menu::touch_fruit(const fruit_def& fruit, const engine::touch_event& e) {
    constexpr float far = 100;               // above its place it is chosen before the finger lifts
    if (is_chosen_ || !is_held(e)) return true;
    const bool is_far = !fruit.locked && e.y_start - e.y > far;
    if (!is_far && !is_chosen_by(e)) return true;
    if (fruit.locked) lib_popups::bounce(*item("price_" + std::to_string(fruit.id)));
    else if (is_tap(e) && !is_meant(e)) hop(*e.target);
    else choose(fruit);
    return true;
}

bool fruits_menu::touch_price(const fruit_def& fruit, const engine::touch_event& e) {
    if (is_chosen_ || !is_held(e) || shelf().takes_over(e)) return true;
    pay_after_bounce(e, *e.target, *this, [this, &fruit] { sell_fruit(fruit); });
    return true;
}

void fruits_menu::sell_fruit(const fruit_def& fruit) {
    constexpr float icon_size = 0.3f;
    if (is_chosen_) return;  // while the price bounced
    sell(*this, {
        .popup = "fruit", .video = "button_watch_video", .price = def_constants.fruits_price,
        .data = {{"icon", {{"image", fruit.picture}, {"width", icon_size * fruit.width},
                           {"height", icon_size * fruit.height}, {"outline", true}}}},
        .item = "Fruits locked fruit", .video_details = {{"fruit_kind", fruit.name}},
        .bought = [this, &fruit] { choose(fruit); }});
}

void fruits_menu::choose(const fruit_def& fruit) {
    is_chosen_ = true;
    sounds::play_sound("fruits_select_select");
    chosen(fruit);
}

}  // namespace fruits
