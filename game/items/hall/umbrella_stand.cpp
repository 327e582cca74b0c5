/*
 * Tells the stand how to place an inserted item: one wider than high is turned by 90 and set on
 * its lower edge, while any other gets the default place.
 */
#include "game/items/common/free_side.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

// What is longer than high stands on its end in there, beside the umbrella.
void add_umbrella_stand_functions(room_item& stand) {
    stand.on_insert = [&stand](room_item& item, bool, float, float, engine::point at) {
        constexpr float on_end = 90, side = 10;
        const engine::box upright = item.turned_bounds(0), turned = item.turned_bounds(on_end);
        if (upright.width() <= upright.height()) return insert_place{};
        const engine::point origin = item.to_content({});
        // Brings the lower edge to 0: with the origin at 100 and y_max at 130, y becomes -30.
        return insert_place{.x = free_side(stand, item, side, at) + origin.x - turned.centre().x,
                            .y = origin.y - turned.y_max,
                            .r = on_end};
    };
    stand.after_remove = [](room_item& item) { item.p_r = 0; };
}

}  // namespace hall
