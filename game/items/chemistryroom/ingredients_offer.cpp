#include "game/items/chemistryroom/ingredients_offer.hpp"

#include "game/frame/lib_database.hpp"
#include "game/frame/purchase.hpp"
#include "game/items/chemistryroom/scarce_ingredients.hpp"
#include "game/ui/lib_easings.hpp"

namespace {
constexpr engine::point places[] = {{-16, -13}, {0, -15}, {16, -13}};
}

ingredients_offer::ingredients_offer(game_object& basket, engine::group& inside) : basket_(basket), inside_(inside) {
    fill();
}

void ingredients_offer::fill() {
    constexpr float size = 36;
    all_.clear();
    for (const int id : draw_scarce_ingredients()) {
        const engine::point to = places[all_.size()];
        const std::string name = "ingredient_" + std::to_string(all_.size() + 1);
        const ingredient_def& kind = def_ingredients::get(id);
        auto& picture = basket_.add_item<engine::image>(name, inside_, kind.picture(), size, size);
        picture.anchor_y = 1;
        picture.x = to.x, picture.y = to.y;
        all_.push_back({&kind, name, picture});
    }
}

void ingredients_offer::renew() {
    fill();
    for (const one& each : all_) {
        engine::image& picture = *each.picture;
        const float y = picture.y;
        picture.set_scale(0.1f);
        picture.y += 10;
        basket_.create_transition(each.name + "_grow", picture, {.x_scale = 1, .y_scale = 1, .time = 200});
        basket_.create_transition(each.name + "_rise", picture,
                                  {.y = y, .time = 250, .shape = lib_easings::myOutBounceTwiceFixed(2)});
    }
}

void ingredients_offer::sell(int price, std::function<void()> bought) {
    engine::json icons = engine::json::array();
    std::vector<std::string> names;
    for (const one& each : all_) {
        icons.push_back({{"name", each.kind->picture()}, {"width", 75}, {"height", 75}});
        names.push_back(each.kind->database_name());
    }
    offer(*this, {.popup = "chemistry_shop_ingredients", .video = "shop_ingredients", .price = price,
                  .data = {{"icons", icons}}, .item = "Chemistry random ingredients",
                  .gain = [names] { for (const auto& name : names) lib_database::inc_potions_qty(name); },
                  .bought = std::move(bought)});
}
