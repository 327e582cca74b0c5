// The basket always offers three ingredients. Those that the player buys fly into the closet; three others follow.
#include "game/frame/def_constants.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/chemistryroom/closet_ingredients.hpp"
#include "game/items/chemistryroom/ingredients_offer.hpp"
#include "game/items/common/hint.hpp"
#include "game/items/common/standing_offer.hpp"
#include "game/rooms/room_object.hpp"

namespace chemistryroom {

namespace {

// Joins the offer to its price. A purchase runs from the price to the offer's sell, and from there
// to deliver, which hides the price, sends off the pictures and brings both back. The callbacks
// keep this, so the object must stay where it was built.
class ingredients_basket : public engine::mortal {
public:
    explicit ingredients_basket(room_item& basket)
        : basket_(basket), offer_(basket, *basket.layer("inside")),
          price_(basket, *basket.layer("front"), 5, def_constants.chemistry_rv_price,
                 [this] { offer_.sell(def_constants.chemistry_rv_price, [this] { deliver(); }); }) {
        basket.on_touch = [this](const item_event& event) { if (event.ended()) price_.hint(); };
    }

private:
    void deliver();
    void fly(const ingredients_offer::one& bought, stock_slot& slot);

    room_item& basket_;
    ingredients_offer offer_;
    standing_offer price_;
};

void ingredients_basket::deliver() {
    price_.stand(false);
    room_item* closet = basket_.room_ref->find("closet_ingredients");
    if (closet) watch(*basket_.room_ref, *closet, [this, &shelves = closet->state<ingredients_closet>()] {
        // The pictures are on their way for 550 ms, the delay of the timer below; a shorter one
        // would renew the offer while they still fly.
        for (const auto& each : offer_.all()) fly(each, shelves.slot(each.kind->id));
        basket_.create_timer("next", 550, [this] {
            offer_.renew();
            price_.pop_up();
        });
    });
}

void ingredients_basket::fly(const ingredients_offer::one& bought, stock_slot& slot) {
    const std::string& name = bought.name;
    engine::image& picture = *bought.picture;
    engine::group& air = *basket_.room_ref->layer("front0");
    // Moved first, since the target is worked out in the coordinates of this layer.
    air.insert_in_place(picture);
    const engine::point to = air.to_local(slot.to_content({}));
    constexpr float size_in_closet = 42;
    // By width alone: a picture 84 wide gets the scale 0.5 on both axes.
    const float grown = size_in_closet / picture.w;
    basket_.create_transition(name + "_grow", picture, {.x_scale = grown, .y_scale = grown, .time = 250});
    basket_.create_transition(name + "_x", picture, {.x = to.x, .time = 550});
    // Up to 30 above the slot, then down into it, while x runs evenly through both halves: an arc.
    // The name is copied for the second half.
    basket_.create_transition(name + "_y", picture, {.y = to.y - 30, .time = 275, .shape = engine::easings::out_sine,
                                                     .on_complete = [this, &picture, name, to] {
        basket_.create_transition(name + "_y", picture, {.y = to.y, .time = 275, .shape = engine::easings::in_sine});
    }});
    // Fades over the last 100 ms. The slot is refreshed as that starts, through a ref that is
    // tested, as it may be gone by then.
    basket_.create_transition(name + "_hide", picture,
                              {.alpha = 0, .time = 100, .delay = 450, .on_start = [slot = engine::ref<stock_slot>(slot)] {
                                  if (slot) slot->refresh(), slot->shine();
                              }});
}

}  // namespace

void add_basket_ingredients_functions(room_item& basket) { basket.own<ingredients_basket>(basket); }

}  // namespace chemistryroom
