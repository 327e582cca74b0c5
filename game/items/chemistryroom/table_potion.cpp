// A little table with one potion. The clean one is free, and another follows when it has been drunk. The other table
// offers a surprise: who buys it sees it fly into the rack.
#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/items/chemistryroom/eatable_potion.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/chemistryroom/potions.hpp"
#include "game/items/common/hint.hpp"
#include "game/items/common/new_one.hpp"
#include "game/items/common/standing_offer.hpp"
#include "game/rooms/falls.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_easings.hpp"

namespace chemistryroom {

namespace {

constexpr float table_top = -32;

class potion_table : public engine::mortal {
public:
    explicit potion_table(room_item& table) : table_(table) {}

protected:
    room_item& put(item_placement bottle);
    void let_fall(room_item& bottle);

    room_item& table_;
};

room_item& potion_table::put(item_placement bottle) {
    // The parent has to be in the placement before add_item makes the bottle from it; the shadow
    // can only follow once the bottle exists.
    bottle.default_parent = {.idx = table_.idx, .layer = "inside"};
    bottle.y = table_top;
    room_item& made = *table_.room_ref->add_item(bottle);
    add_bottle_shadow(*made.layer("shadow"), potion_in(made), -5);
    return made;
}

// From above the screen.
void potion_table::let_fall(room_item& bottle) {
    bottle.set_shadow(true, true);
    fall_from_above(bottle, with_landing_sounds(bottle, lib_easings::myOutBounceOnce));
}

// ---- the free one ----

class clean_table : public potion_table {
public:
    explicit clean_table(room_item& table) : potion_table(table) {
        table.post_create_next_frame = [this] { refill(); };
    }

private:
    // Whatever becomes of the bottle, another follows.
    room_item& refill() {
        room_item& bottle = put(eatable_potion(*table_.room_ref, *def_potions::that_does(def_potions::clean)));
        // Each bottle carries the handler that makes the next, so the chain goes on; the first
        // just stands there, the later ones fall. When the room itself is being destroyed the
        // chain ends, or a new bottle would be added to a room on its way out.
        bottle.after_destroy = engine::while_alive(*this, table_, [this] {
            if (!table_.room_ref->is_destroying) let_fall(refill());
        });
        return bottle;
    }
};

// ---- the surprise ----

class random_table : public potion_table {
public:
    explicit random_table(room_item& table)
        : potion_table(table), price_(table, table, -22, def_constants.chemistry_rv_price, [this] { sell(); }) {
        // No price until the next frame has put a bottle on the table, and none even then if there
        // is no potion to offer.
        price_.stand(false);
        table.post_create_next_frame = [this] {
            offer_one();
            price_.stand(bool(offered_));
        };
    }

private:
    void offer_one();
    void sell();
    void deliver();
    void fly(room_item& bottle, stock_slot& slot, const potions_rack::arrival& to);
    void landed();

    standing_offer price_;
    engine::ref<room_item> offered_;
};

// Draws evenly among the potions that aren't disabled and makes that bottle the offered one. With
// none to draw from, offered_ stays as it was, which is null on the first call.
void random_table::offer_one() {
    std::vector<const potion_def*> candidates;
    for (const int id : def_potions::potion_order())
        if (!def_potions::get(id).disabled) candidates.push_back(&def_potions::get(id));
    if (candidates.empty()) return;
    const potion_def& chosen = *candidates[std::size_t(engine::random_int(0, int(candidates.size()) - 1))];
    utils::print_debug("CHEMISTRYROOM FUNCTIONS", "INFO: selected rv potion:", chosen.potion_name, chosen.id);

    item_placement bottle = eatable_potion(*table_.room_ref, chosen);
    bottle.data["properties"].update({{"is_snapable", false}, {"is_food", false}});  // it can be looked at only
    bottle.touchable = true;
    offered_ = put(bottle);
    offered_->on_touch = [this](const item_event& event) { if (event.ended()) price_.hint(); };
}

// The sale is made up from the bottle on show, so the player gets the kind he saw. The gain goes
// to the database; the flight that deliver starts only shows it and adds nothing.
void random_table::sell() {
    const potion_def& potion = potion_in(*offered_);
    offer(*this, {.popup = "chemistry_random_potion", .video = "chemistry_random_potion",
                  .price = def_constants.chemistry_rv_price,
                  .data = {{"icon", potion.icon()}},
                  .item = "Chemistry random potion", .video_details = {{"potion_kind", potion.potion_name}},
                  .gain = [&potion] { lib_database::inc_potions_qty(potion.database_name); },
                  .bought = [this] { deliver(); }});
}

void random_table::deliver() {
    price_.stand(false);
    room_item* rack = table_.room_ref->find("potions");
    if (!rack) return;
    watch(*table_.room_ref, *rack, [this, &shelves = rack->state<potions_rack>()] {
        sounds::play_sound("potion_to_rack");
        // The shelf is set moving before the bottle: scroll_to tells where the place will stand
        // and when, and the flight is timed by that.
        stock_slot& slot = *shelves.slot(potion_in(*offered_).id);
        fly(*offered_, slot, shelves.scroll_to(slot));
    });
}

// In an arc over the edge of the shelf; it comes down as the shelf comes to rest.
void random_table::fly(room_item& bottle, stock_slot& slot, const potions_rack::arrival& to) {
    engine::group& air = *table_.room_ref->layer("front0");
    air.insert_in_place(bottle);
    bottle.set_shadow(false);

    constexpr float far = 200;
    const engine::point end = air.to_local(to.at);
    // The nearer the target is sideways, the higher the arc. From 200 away nearness is 0 and the
    // top lies 40 above a place on the upper shelf; with no distance sideways it is 200 and the
    // top lies about 62 above. For the lower shelf that is 60 to about 104.
    const float nearness = far - std::min(std::abs(end.x - bottle.x), far);
    const float over = to.on_upper_shelf ? 40 + nearness / 9 : 60 + nearness * 2 / 9;
    const engine::point top{(bottle.x + end.x) / 2, end.y - over};
    const float way = std::hypot(top.x - bottle.x, top.y - bottle.y) + std::hypot(end.x - top.x, end.y - top.y);
    // A longer way takes more time, but less than in proportion: 100 takes about 339 ms. If the
    // shelf rests after 600 ms, the bottle waits about 261 ms; if the shelf is quicker than the
    // flight, the bottle starts at once and comes in after it.
    const double flight = 150 + 3 * std::pow(way, 0.9), wait = std::max(to.ms - flight, 0.0);

    auto come_down = [this, &bottle, end, flight] {
        bottle.create_transition("drop", bottle, {.y = end.y, .time = flight / 2, .shape = engine::easings::in_sine,
                                                  .on_complete = [this] { landed(); }});
    };
    // Sideways one transition runs through the whole flight, while the way to the top and the way
    // down take half of it each; together they make the arc.
    bottle.create_transition("drop_x", bottle, {.x = end.x, .time = flight, .delay = wait});
    bottle.create_transition("drop", bottle, {.y = top.y, .time = flight / 2, .delay = wait,
                                              .shape = engine::easings::out_sine, .on_complete = come_down});
    // The fade is timed to begin 50 ms before the landing and to end 50 ms after it. By then
    // landed has put a new bottle in offered_, so the old one is destroyed through its own
    // reference.
    bottle.create_transition("hide", bottle, {.alpha = 0, .time = 100, .delay = wait + flight - 50,
                                              .on_start = [&slot] { slot.refresh(), slot.shine(); },
                                              .on_complete = [&bottle] {
                                                  bottle.room_ref->destroy_and_remove_item(bottle);
                                              }});
}

void random_table::landed() {
    // offered_ must be the new bottle before it is let fall; the price that deliver took away
    // comes back last.
    offer_one();
    let_fall(*offered_);
    price_.pop_up();
}

}  // namespace

void add_table_potion_functions(room_item& table) {
    if (table.properties.value("potion", "") == "clean") table.own<clean_table>(table);
    else table.own<random_table>(table);
}

}  // namespace chemistryroom
