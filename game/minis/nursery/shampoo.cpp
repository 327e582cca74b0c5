// The shampoo: drips onto a pet's head until it is full of lather, which is then rubbed off.
#include "game/frame/utils/analytics.hpp"
#include "game/items/common/effects.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/minis/nursery/tipping.hpp"
#include "game/rooms/room_object.hpp"

namespace {

constexpr tipping drip{"beauty_off", "beauty_on", "beauty1_bottle_particles", {-37, 18}};
constexpr engine::point below{-37, 58};    // where the drops fall, from the bottle's origin
constexpr float reach = 30;

void lather(incubator& place, engine::point at, const item_event& event) {
    mini& pet = *place.pet();
    const engine::point head = care::head_of(place), crown{head.x - 5, head.y - 20};
    const bool on_it = !event.ended() && care::is_free(pet, "beauty") &&
                       std::hypot(at.x - crown.x, at.y - crown.y) < reach;
    place.care.lather = on_it;
    if (on_it && pet.worn("shampoo") == 0) {
        pet.set_animation("put_on_shampoo");
        utils::logEvent("mini_use_beauty", {{"name", event.item->properties.value("log_name", "")}});
    }
    care::refuse(place, at, event.ended(), "beauty");
}

}  // namespace

void add_beauty1_functions(room_item& bottle) {
    bottle.on_touch = [&bottle](const item_event& event) {
        if (!event.moved()) tip(bottle, drip, event.began());
        const engine::point at = bottle.to_content(below);
        for (incubator* place : incubator::all(*bottle.room_ref))
            if (place->pet()) lather(*place, at, event);
    };
    bottle.on_destroy = [] { end_effect(drip.drops); };
}
