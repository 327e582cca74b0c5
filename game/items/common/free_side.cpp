#include "game/items/common/free_side.hpp"

#include <algorithm>
#include <cmath>

#include "game/rooms/room_item.hpp"

static float middle_in(const room_item& box, const room_item& thing) {
    return box.to_local(thing.content_bounds().centre()).x;
}

float free_side(const room_item& box, const room_item& thing, float side, engine::point at) {
    const float held = middle_in(box, thing) + box.to_local(at).x - box.to_local(thing.to_content({})).x;
    const float nearer = held < 0 ? -side : side;
    for (float x : {nearer, -nearer, 0.0f})
        if (std::ranges::none_of(box.items, [&](const auto& held) {
                const auto* other = dynamic_cast<const room_item*>(held.second.get());
                return other && other->is_moveable && std::abs(middle_in(box, *other) - x) < side / 2;
            }))
            return x;
    return nearer;
}
