// The lab's ingredients, potions and recipes, as designers describe them in "data/potions.json". Ids run from 1; how many
// of each the player owns is kept by `lib_database` under their `database_name`.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "game/frame/record.hpp"

struct ingredient_def {
    int id = 0;
    std::string name;                      // its picture; empty: "…/ingredient_a.png", and so on
    float width = 0, height = 0;           // 0: as drawn
    float offset_y = 0, shadow_y = 0;      // on the closet's shelves: the picture above its shadow, and the shadow
    engine::json icon_big = engine::json::object();  // what is different on the cart and where one is missing …
    engine::json popup = engine::json::object();     // … and its place there
    RECORD_FIELDS(name, width, height, offset_y, shadow_y, icon_big, popup);

    std::string picture() const;
    engine::json large_icon() const;       // an image_def
    std::string database_name() const { return "ingredient_" + std::to_string(id); }
};

struct recipe_def {
    int recipe_id = 0;                     // its place among all of them
    int potion = 0;
    std::array<int, 3> ingredients{};      // for the first, second and third device
    bool special_brightness = false;       // in the notebook: the potion keeps its lighter icon
    RECORD_FIELDS(potion, ingredients, special_brightness);
};

struct pot_liquid {                        // in data a record, or only its picture
    std::string name;
    float width = 0;                       // 0: as drawn
    RECORD_FIELDS(name, width);
};
void from_json(const engine::json& from, pot_liquid& liquid);

struct potion_def {
    int id = 0;
    std::string database_name;             // what the player's stock is kept under; "potion_1" unless data says otherwise
    std::string name;                      // "potion_baby.png"
    std::string potion_name;               // what drinking it does to a hero
    std::string shadow_name;
    float width = 0, height = 0, shadow_width = 0, shadow_height = 0;  // 0: as drawn
    float shadow_offset_y = 0;
    float shadow_max_scale = 1;            // while it rises from the pot …
    float shine_offset = 0;                // … with a shine that far below it
    pot_liquid pot_potion;
    engine::json outline_potion;           // an image_def for offers, with its outline; none: they outline the picture
    bool disabled = false;                 // left out wherever potions are listed
    float size = 1;                        // of the hero who has drunk it
    RECORD_FIELDS(database_name, name, potion_name, shadow_name, width, height, shadow_width, shadow_height,
                  shadow_offset_y, shadow_max_scale, shine_offset, pot_potion, outline_potion, disabled, size);

    std::string image_name() const { return name.substr(0, name.rfind('.')); }
    std::string picture() const;           // at full size; the lab shows it at 0.4
    std::string shadow_picture() const;
    std::string liquid_picture() const;
    engine::json icon() const;             // an image_def, as offers show it
};

namespace def_ingredients {
const std::vector<ingredient_def>& list();
const ingredient_def& get(int id);
const std::vector<int>& ingredients_order();   // which of them stands in each slot of the closet
}  // namespace def_ingredients

namespace def_potions {
inline constexpr auto clean = "potion_clean";  // ends every other potion, stands free on a table and is never counted

const std::vector<potion_def>& list();     // with the clean one
const potion_def& get(int id);
const potion_def* find(std::string_view image_name);  // with or without ".png"; null: there is none
const potion_def* that_does(std::string_view potion_name);  // to a hero; the same
const std::vector<int>& potion_order();    // the rack's slots, the upper shelf first
const std::vector<recipe_def>& recipes();
const recipe_def* find_recipe(int recipe_id);         // null: there is none
}  // namespace def_potions
