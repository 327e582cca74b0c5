// The basket always offers three different ingredients, mostly of those that the player has fewest of. Those that he
// buys fly into the closet, and three others take their place.
#include <array>
#include <numeric>

#include "engine/clock.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/items/chemistryroom/eatable_potion.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/chemistryroom/closet_ingredients.hpp"
#include "game/items/chemistryroom/scarce_ingredients.hpp"
#include "game/items/common/purchase.hpp"
#include "game/items/common/standing_offer.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_easings.hpp"

namespace chemistryroom {

namespace {

struct place {
    const char* name;
    float x, y;
};
constexpr place places[] = {{"ingredient_1", -16, -13}, {"ingredient_2", 0, -15}, {"ingredient_3", 16, -13}};
constexpr float size = 36, size_in_closet = 42;  // points

class ingredients_basket : public engine::mortal {
public:
    explicit ingredients_basket(room_item& basket)
        : basket_(basket), price_(basket, *basket.layer("front"), 5, def_constants.chemistry_rv_price, [this] { sell(); }) {
        basket.on_touch = [this](const item_event& event) { if (event.ended()) price_.hint(); };
        fill(true);
    }

private:
    void fill(bool at_once);
    void sell();
    void deliver();
    void fly(const std::string& name, stock_slot& slot);

    room_item& basket_;
    standing_offer price_;
    std::vector<const ingredient_def*> offered_;
};

void ingredients_basket::fill(bool at_once) {
    offered_.clear();
    for (const int id : draw_scarce_ingredients()) offered_.push_back(&def_ingredients::get(id));
    for (std::size_t i = 0; i < offered_.size(); ++i) {
        const place& to = places[i];
        auto& picture = basket_.add_item<engine::image>(to.name, *basket_.layer("inside"), offered_[i]->picture(), size, size);
        picture.anchor_y = 1;
        picture.x = to.x, picture.y = to.y;
        if (at_once) continue;
        picture.set_scale(0.1f);
        picture.y += 10;
        basket_.create_transition(std::string(to.name) + "_grow", picture, {.x_scale = 1, .y_scale = 1, .time = 200});
        basket_.create_transition(std::string(to.name) + "_rise", picture,
                                  {.y = to.y, .time = 250, .shape = lib_easings::myOutBounceTwiceFixed(2)});
    }
}

void ingredients_basket::sell() {
    engine::json icons = engine::json::array();
    for (auto* one : offered_) icons.push_back({{"name", one->picture()}, {"width", 75}, {"height", 75}});
    offer(*this, {.popup = "chemistry_shop_ingredients", .video = "shop_ingredients",
                  .price = def_constants.chemistry_rv_price, .data = {{"icons", icons}},
                  .item = "Chemistry random ingredients",
                  .gain = [bought = offered_] {
                      for (auto* one : bought) lib_database::inc_potions_qty(one->database_name());
                  },
                  .bought = [this] { deliver(); }});
}

void ingredients_basket::deliver() {
    price_.stand(false);
    room_item* closet = basket_.room_ref->find("closet_ingredients");
    if (!closet) return;
    for (std::size_t i = 0; i < offered_.size(); ++i)
        fly(places[i].name, closet->owned<ingredients_closet>()->slot(offered_[i]->id));
    basket_.create_timer("next", 550, [this] {
        fill(false);
        price_.pop_up();
    });
}

void ingredients_basket::fly(const std::string& name, stock_slot& slot) {
    auto& picture = basket_.part(name);
    engine::group& air = *basket_.room_ref->layer("front0");
    air.insert_in_place(picture);
    const engine::point to = air.to_local(slot.to_content({}));
    const float grown = size_in_closet / size;
    basket_.create_transition(name + "_grow", picture, {.x_scale = grown, .y_scale = grown, .time = 250});
    basket_.create_transition(name + "_x", picture, {.x = to.x, .time = 550});
    basket_.create_transition(name + "_y", picture, {.y = to.y - 30, .time = 275, .shape = engine::easings::out_sine,
                                                     .on_complete = [this, &picture, name, to] {
        basket_.create_transition(name + "_y", picture, {.y = to.y, .time = 275, .shape = engine::easings::in_sine});
    }});
    basket_.create_transition(name + "_hide", picture,
                              {.alpha = 0, .time = 100, .delay = 450, .on_start = [slot = engine::ref<stock_slot>(slot)] {
                                  if (slot) slot->refresh(), slot->shine();
                              }});
}

}  // namespace

void add_basket_ingredients_functions(room_item& basket) { basket.own<ingredients_basket>(basket); }

}  // namespace chemistryroom
