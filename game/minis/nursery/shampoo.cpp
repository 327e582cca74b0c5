// The shampoo: drips onto a pet's head until it is full of lather, which is then rubbed off.
#include "game/frame/utils/analytics.hpp"
#include "game/items/common/pouring.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

namespace {

constexpr engine::point mouth{-37, 18};        // of the tipped bottle

// The drops fall on its head, or the bottle is held right to its face.
bool is_under(engine::point spout, engine::point head) {
    return std::abs(spout.x - head.x) < 35 && spout.y > head.y - 90 && spout.y < head.y + 30;
}

void lather(incubator& place, engine::point spout, const item_event& event) {
    mini& pet = *place.pet();
    const bool on_it = !event.ended() && care::is_free(pet, "beauty") && is_under(spout, care::head_of(place));
    place.care.gets = on_it ? "shampoo" : "";
    if (on_it && pet.worn("shampoo") == 0 && pet.animation() != "put_on_shampoo") {
        pet.set_animation("put_on_shampoo");
        utils::logEvent("mini_use_beauty", {{"name", event.item->properties.value("log_name", "")}});
    }
    care::refuse(place, spout, event.ended(), "beauty");
}

}  // namespace

void add_beauty1_functions(room_item& bottle) {
    auto& drip = bottle.own<pouring>(bottle, pouring_manner{
        .effect = "beauty1_bottle_particles", .left = {mouth}, .tilt = -135, .turning = {"beauty_off", "beauty_on"},
        .resting = "beauty_off", .tilted = "beauty_on"});
    bottle.on_touch = [&bottle, &drip](const item_event& event) {
        drip.touched(event);
        const engine::point spout = bottle.to_content(mouth);
        const incubator* under = nullptr;
        for (incubator* place : incubator::all(*bottle.room_ref)) {
            if (!place->pet()) continue;
            lather(*place, spout, event);
            if (!place->care.gets.empty()) under = place;
        }
        care::work_on(event, under);
    };
}

}  // namespace nursery
