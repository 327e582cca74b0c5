/*
 * Fills the rows of a tab with wares and wires up what happens when one is bought. add_potions()
 * and add_ingredients() choose shelf and place, and sell() makes the ware, stands it there and
 * gives it its buy callback. A purchase goes from lab_purchase to the bag and then, through
 * tell_lab(), into scene variables for the lab. The basket takes the same path for an ingredient,
 * but without lab_purchase.
 */
#include "game/collections/potions_shop/shelves.hpp"

#include <algorithm>

#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/collections/potions_shop/def_potions_shop.hpp"
#include "game/collections/potions_shop/video_basket.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/minigames/common/lab_purchase.hpp"
#include "game/popups/lib_popups.hpp"

namespace potions_shop {

using engine::json;

namespace {

engine::image& add_thing(ware& to, const image_def& shadow, const image_def& picture, int price) {
    add_image(shadow, to);
    // The cast to a reference throws if the definition made something other than an image; callers
    // need the image itself, to send it to the bag.
    auto& made = dynamic_cast<engine::image&>(add_image(picture, to));
    to.add_price(price);
    return made;
}

engine::image& add_thing(ware& to, const potion_def& potion) {
    const json& look = table("potion");
    const image_def shadow{.image = potion.shadow_picture(), .width = potion.shadow_width, .height = potion.shadow_height,
                           .y = look.at("shadow_y"), .alpha = look.at("shadow_alpha"), .scale = look.at("shadow_scale")};
    // With anchor_y 1 the picture is held by its bottom edge, so potions of different heights
    // stand on one line.
    const image_def picture{.image = potion.picture(), .width = potion.width, .height = potion.height, .anchor_y = 1,
                            .scale = look.at("scale")};
    return add_thing(to, shadow, picture, def_constants.potion_price);
}

engine::image& add_thing(ware& to, const ingredient_def& ingredient) {
    const json& look = table("ingredient");
    const image_def shadow{.image = dirs_def::potion_making + "device01_shadow.png", .width = look.at("shadow_width"),
                           .height = look.at("shadow_height"), .y = look.at("shadow_y"), .alpha = look.at("shadow_alpha")};
    const image_def picture{
        .image = ingredient.picture(), .width = look.at("width"), .height = look.at("height"), .anchor_y = 1};
    return add_thing(to, shadow, picture, def_constants.ingredient_price);
}

// What shines there, and where the room opens.
void tell_lab(std::string_view variable, json bought, const char* type) {
    json all = engine::scenes::variable(variable);
    // Before the first purchase the variable may hold no list; later ones are added to what is
    // there, so several purchases in one visit all reach the lab.
    if (!all.is_array()) all = json::array();
    all.push_back(std::move(bought));
    engine::scenes::set_variable(variable, std::move(all));
    engine::scenes::set_variable("latest_bought_type", type);
}
void tell_lab(const potion_def& potion) { tell_lab("potions_bought", potion.name, "potion"); }
void tell_lab(const ingredient_def& ingredient) { tell_lab("ingredients_tab", ingredient.id, "ingredient"); }

}  // namespace

shelves::shelves(shopping_bag& bag, bool scroll) : bag_(bag) {
    const float left = scroll ? 15 : 0, right = scroll ? 70 : 0;
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        auto& row = add_item<engine::scroll_view>("shelf_" + std::to_string(i + 1), *this, engine::scroll_view_params{
            .width = engine::screen::play_area().width(), .height = 130, .horizontal = true, .vertical = false,
            .left = left, .right = right});
        row.y = table("shelves").at(i).at("row_y");
        // Without scrolling the row stays put, and its margins are 0, so places can be counted
        // from the screen's middle.
        row.locked = !scroll;
        rows_[i] = row;
    }
}

void shelves::add_potions() {
    const auto& order = def_potions::potion_order();
    const float apart = table("potion").at("apart");
    std::array<int, 2> standing{};
    for (std::size_t slot = 0; slot < order.size(); ++slot) {
        const potion_def& potion = def_potions::get(order[slot]);
        // Splits the order evenly, the earlier half above; an odd one goes to the upper shelf. Of
        // 9 potions, slots 0 to 4 give 0 and slots 5 to 8 give 1.
        const std::size_t shelf = slot * rows_.size() / order.size();
        // Only potions on sale are counted in standing, so a disabled one leaves no gap, though
        // its slot still counts in the split between shelves.
        if (!potion.disabled) sell(potion, shelf, float(++standing[shelf]) * apart);
        else utils::print_debug("Potions shop", "WARNING: potion disabled:", potion.potion_name, potion.id);
    }
}

// Five above, and four in the gaps below them, beside which there is room for a basket.
void shelves::add_ingredients() {
    constexpr float doors = 102, room_for_basket = 30;
    constexpr int above = 5;
    const float width = engine::screen::play_area().width();
    // Five and a half places must fit between the doors, unless the table asks for less: a width
    // of 600 allows (600 - 102) / 5.5, about 90.5.
    const float apart = std::min((width - doors) / (above + 0.5f), table("ingredient").at("apart").get<float>());
    for (const ingredient_def& each : def_ingredients::list()) {
        const bool lower = each.id > above;
        // Counted in places from the middle: numbers 1 to 5 give -2 to 2, and 6 to 9 give -1.5 to
        // 1.5, which puts the lower ones under the gaps.
        const float from_middle = float(each.id) - (lower ? 7.5f : 3);
        sell(each, lower, width / 2 + from_middle * apart);
    }
    if (lib_popups::videos_offered())
        add_basket(std::min(width / 2 + 2.5f * apart, width - doors / 2 - room_for_basket));
}

void shelves::add_basket(float x) {
    auto& basket = rows_[1]->content().add<video_basket>();
    basket.stand_on(*rows_[1], {x, table("shelves").at(1).at("stand_y")});
    basket.got = [this](const ingredient_def& ingredient, const engine::image& picture) {
        // Brings the basket's picture to the width that ingredients have on the shelf: a width of
        // 60 and a picture 120 wide give a scale of 0.5.
        bag_.put_in(picture, table("ingredient").at("width").get<float>() / picture.w);
        tell_lab(ingredient);
    };
}

template <class Thing>
void shelves::sell(const Thing& thing, std::size_t shelf, float x) {
    auto& made = rows_[shelf]->content().add<ware>();
    const engine::image& picture = add_thing(made, thing);
    made.stand_on(*rows_[shelf], {x, table("shelves").at(shelf).at("stand_y")});
    // Thing and picture are held by reference: the definition must outlive the shelves, and the
    // picture belongs to the ware that keeps this callback.
    made.buy = [this, &thing, &picture] {
        // A purchase that fails leaves the bag and the lab's variables as they were.
        if (!lab_purchase::buy(thing)) return;
        sounds::play_sound("buy_item");
        bag_.put_in(picture, picture.x_scale);
        tell_lab(thing);
    };
}

}  // namespace potions_shop
