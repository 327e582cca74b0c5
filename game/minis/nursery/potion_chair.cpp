// The chair with the growing potion: one sip and a pet is grown up. The first bottle is free; for every further one
// the player pays, and a new one falls onto the chair when a pet has drunk it.
#include "engine/display/shapes.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/new_one.hpp"
#include "game/items/common/standing_offer.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_easings.hpp"

namespace nursery {

namespace {

constexpr auto unlocked = "unlocked_biologyroom_potion", first = "first_biology_potion_free";
constexpr auto effects = {"small_stars", "food_smoke_particles"};

class potion_chair : public engine::mortal {
public:
    explicit potion_chair(room_item& chair)
        : chair_(chair), price_(chair, *chair.layer("front"), -20, def_constants.biologyroom_potion_price, [this] { sell(); }) {
        if (lib_database::get_data(first, first).is_null()) {
            lib_database::set_data(first, first, true);
            unlock(true);
        }
        add_touch();
        refresh();
        chair.on_destroy = [&chair] { for (auto effect : effects) end_effect(effect, chair); };
    }

    static bool is_unlocked() { return lib_database::get_data(unlocked, unlocked) == true; }
    static void unlock(bool on) { lib_database::set_data(unlocked, unlocked, on); }

    void refresh() {
        chair_.part("touch_rect").touchable = !is_unlocked();
        price_.stand(!is_unlocked());
    }
    void sell_again() {
        refresh();
        price_.pop_up();
    }

private:
    // Over the bottle: while it isn't the player's he can't take it.
    void add_touch() {
        auto& area = chair_.add_item<engine::circle>("touch_rect", *chair_.layer("front"), 30.f);
        area.to_back();                    // the price lies over it
        area.y = -55;
        area.alpha = 0;
        area.hit_testable = true;
        area.touch = [this](const engine::touch_event& event) {
            if (event.phase == engine::touch_phase::ended) price_.hint();
            return true;
        };
    }

    void sell() {
        offer(*this, {.popup = "biologyroom_potion", .video = "biologyroom_potion_video",
                      .price = def_constants.biologyroom_potion_price, .item = "Biologyroom potion",
                      .event = "mini_buy_potion", .gain = [] { unlock(true); }, .bought = [this] { celebrate(); }});
    }

    void celebrate() {
        for (auto effect : effects) play_effect(effect, *chair_.layer("back"), {0, -45});
        sounds::play_sound("potion_buy");
        refresh();
    }

    room_item& chair_;
    standing_offer price_;
};

// The next bottle comes from above.
void refill(room_object& room, const item_placement& placement) {
    room_item* bottle = room.add_item(placement);
    if (!bottle) return;
    fall_from_above(*bottle, lib_easings::myOutBounceSandwich, {}, 35);
    sounds::play_sound("potion_renew");
}

}  // namespace

void add_chair_mini_with_potion_functions(room_item& chair) { chair.own<potion_chair>(chair); }

void add_biology_potion_functions(room_item& bottle) {
    bottle.on_eat = [&room = *bottle.room_ref, placement = bottle.params] {
        potion_chair::unlock(false);
        if (room_item* chair = room.find(placement.default_parent.idx)) chair->state<potion_chair>().sell_again();
        refill(room, placement);
    };
}

}  // namespace nursery
