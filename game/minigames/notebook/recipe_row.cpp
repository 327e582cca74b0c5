/*
 * Shows one recipe as ingredients, signs and a potion button, and matches them to what the player
 * owns. Touches and presses look the stock up anew, whereas the paleness, press sound and target
 * scene are only as fresh as the last refresh(), which must follow a change of stock. A tap on a
 * missing ingredient is reported through missing_touched. A press on the button makes the missing
 * ones bounce or, if there are none, passes the recipe to the table through scene variables.
 */
#include "game/minigames/notebook/recipe_row.hpp"

#include <algorithm>

#include "engine/held_touch.hpp"
#include "engine/scenes.hpp"
#include "game/frame/lib_database.hpp"
#include "game/minigames/notebook/definitions.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/ui_effects.hpp"

namespace notebook {

namespace {

constexpr int plus = 19, equals = 21;          // doodles
constexpr float pale = 0.55f;                  // what is missing, and what can't be cooked yet

bool is_owned(int ingredient) {
    return lib_database::get_potions_qty(def_ingredients::get(ingredient).database_name()) > 0;
}

// Draws a child's eye to it.
void bounce(engine::display_object& object) {
    // The five steps add up to 290 ms, and the last one comes back to a scale of 1.
    ui_effects::bounce(object, {.times = {70, 70, 70, 40, 40}, .scales = {1, 0.8f, 1.12f, 0.95f, 1}, .name = "transition"});
}

}  // namespace

recipe_row::recipe_row(const recipe_def& recipe) : recipe(recipe) {
    for (const auto& [sign, place] : {std::pair(plus, "plus"), std::pair(equals, "equals")})
        for (const float at : table("rows").at(place)) add_drawing(*this, sign, {at, 0});
    add_ingredients();
    add_button();
    // Has to come last, since it uses the three pictures and the button made above.
    refresh();
}

void recipe_row::add_ingredients() {
    for (std::size_t i = 0; i < ingredients_.size(); ++i) {
        const int id = recipe.ingredients[i];
        // Ids count from 1: 1 gives "a" and 3 gives "c", so an id must lie between 1 and 26 to
        // give a letter.
        const std::string letter(1, char('a' + id - 1));
        auto& drawn = add_item<engine::image>("ingredient_" + std::to_string(i + 1), *this,
                                              pictures + "ingredient_" + letter + "_line.png");
        drawn.x = table("rows").at("ingredients").at(i);
        drawn.touch = [this, id, &drawn](const engine::touch_event& e) {
            // An owned ingredient doesn't take the touch. The stock is asked at each touch, so the
            // handler need not be replaced after a purchase.
            if (is_owned(id)) return false;
            if (!is_held(e) || lets_scroll(e)) return true;
            // The bounce answers the finger at once, but the ingredient is reported only when the
            // touch turns out to be a tap.
            if (e.phase == engine::touch_phase::began) bounce(drawn);
            else if (is_tap(e)) missing_touched(id);
            return true;
        };
        ingredients_[i] = drawn;
    }
}

void recipe_row::add_button() {
    const std::string icon = pictures + "potion_button/" + def_potions::get(recipe.potion).image_name() + "_button";
    auto& button = lib_ui::new_button({.icon_path = icon + ".png", .icon_fill_path = icon + "_lighter.png",
                                       .width = 30, .height = 32.4f, .scale = 0.8f,
                                       .x = table("rows").at("button").at(0), .group = *this});
    button.special_brightness = recipe.special_brightness;
    // This runs when the press begins and does nothing visible for a complete recipe.
    button.params.began_callback = [this](bool) { point_at_missing(); };
    // Ownership is checked again here, so that an incomplete recipe never sets the variables for
    // the table.
    button.params.callback = [this] { if (is_complete()) choose(); };
    items["button"] = button;
    button_ = button;
}

// One of each is enough; amounts are not compared.
bool recipe_row::is_complete() const { return std::ranges::all_of(recipe.ingredients, is_owned); }

void recipe_row::refresh() {
    for (std::size_t i = 0; i < ingredients_.size(); ++i) {
        const bool owned = is_owned(recipe.ingredients[i]);
        auto& drawn = *ingredients_[i];
        drawn.alpha = owned ? 1 : pale;
        // The effect is replaced in both cases, so an ingredient that has just been bought loses
        // its dimming.
        drawn.effect = owned ? engine::effect() : engine::effect("filter.brightness");
        if (!owned) drawn.effect.set("intensity", -0.05f);
    }
    const bool complete = is_complete();
    button_->brighten(!complete, -0.05f);
    button_->alpha = complete ? 1 : pale;
    button_->params.press_sound = complete ? "recipe_accept" : "recipe_declined";
    button_->params.scene = complete ? "scene_chemistry_potion_making" : "";
}

void recipe_row::hint() { bounce(*button_); }

void recipe_row::point_at_missing() {
    for (std::size_t i = 0; i < ingredients_.size(); ++i)
        if (!is_owned(recipe.ingredients[i])) bounce(*ingredients_[i]);
}

// The button then leads to the table, where these are cooked.
void recipe_row::choose() {
    engine::scenes::set_variable("recipe_num", recipe.recipe_id);
    // The variables count from 1: the first ingredient goes into "ingredient_1".
    for (std::size_t i = 0; i < recipe.ingredients.size(); ++i)
        engine::scenes::set_variable("ingredient_" + std::to_string(i + 1), recipe.ingredients[i]);
}

}  // namespace notebook
