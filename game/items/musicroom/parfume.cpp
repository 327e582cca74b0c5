/*
 * Makes the bottle spray and perfumes the hero whose head the spray reaches. The pump follows the
 * beginning and end of a touch, the scent follows its moves, and particle_id picks the sound and
 * the kind of both.
 */
#include "game/items/common/hero_grooming.hpp"
#include "game/items/common/perfume_pump.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

void add_parfume_functions(room_item& bottle) {
    constexpr engine::point nozzle{5, -48}, reached{70, -48};
    const std::string kind = std::to_string(bottle.properties.value("particle_id", 1));
    auto& pump = bottle.own<perfume_pump>(
        bottle, perfume_pump::look{.glass = "item", .air = "effects", .nozzle = nozzle, .sound = "parfum_" + kind});
    auto& scent = bottle.own<hero_grooming>("perfume" + kind);
    bottle.on_touch = [&bottle, &pump, &scent](const item_event& event) {
        if (!event.moved()) pump.press(event.began());
        const engine::point at = bottle.to_content(reached);
        // A touch that begins or ends passes null, so nobody is treated then; the point tested
        // lies 65 to the right of the nozzle.
        scent.treat(event.moved() ? bottle.room_ref->heroes.point_in_character(at.x, at.y, "head") : nullptr);
    };
}

}  // namespace musicroom
