
/*
 * Shears the numbered strip pictures of the floor once, at installation, each by one step less
 * than the strip before.
 */
#include "engine/display/picture.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

void add_floor_functions(room_item& floor) {
    constexpr int strips = 11, middle = 6;
    constexpr float lean = 10, overlap = 0.7f;  // points; the overlap hides the seam
    int k = 0;
    for (int number = 0; number < strips; ++number) {
        auto* strip = floor.item<engine::picture>("floor" + std::to_string(number));
        if (!strip) continue;
        ++k;
        // k counts only the strips found, so a missing number leaves no jump. The first gets x1 =
        // 55 and x4 = 45.7, the sixth 5 and -4.3.
        strip->corners.x1 = lean * float(middle - k) + lean / 2;
        strip->corners.x4 = lean * float(middle - k) - lean / 2 + overlap;
        strip->corners.x3 = overlap;
    }
}

}  // namespace hall
