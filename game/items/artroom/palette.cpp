/*
 * Shows one of the palette's pictures and, on a tap, runs through several of them with ever slower
 * fades. The number shown is saved with the item and also decides the skin for carrying it.
 */
#include <algorithm>

#include "game/frame/sounds.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

namespace {

constexpr int pictures = 3;
constexpr int first_skin = 20;                 // object20 … object22 in a hero's hand
constexpr int flips = 5;                       // pictures that come up one after the other, ever slower

class palette {
public:
    explicit palette(room_item& item);

private:
    engine::display_object& picture(int number) { return item_.part("palette_" + std::to_string(number)); }
    void turn_to(int number);
    void flip(int left);

    room_item& item_;
    int shown_ = 1;
    engine::play_id sound_;
};

palette::palette(room_item& item) : item_(item) {
    // A saved number outside 1 to 3 is brought back into that range, so a part with that number is
    // there.
    turn_to(std::clamp(item.saved_param("img_id", 1), 1, pictures));
    item.on_tap = [this] {
        flip(flips);
        sounds::play_full_sound(sound_, "paint_panell_change");
    };
}

void palette::turn_to(int number) {
    // The comparison gives 1 for the wanted picture and 0 for the others, so exactly one is left
    // visible.
    for (int n = 1; n <= pictures; ++n) picture(n).alpha = n == number;
    shown_ = number;
    item_.hold_skin_name = "object" + std::to_string(first_skin + number - 1);
}

// Calls itself from the end of each fade until left is 1. The five fades take 170, 190, 210, 230
// and 250 ms.
void palette::flip(int left) {
    engine::display_object& before = picture(shown_);
    // After picture 3 comes 3 % 3 + 1 = 1. From picture 1, a tap ends on 3.
    turn_to(shown_ % pictures + 1);
    item_.save_param("img_id", shown_);
    before.alpha = 1;                          // below the next one, while that comes up
    engine::display_object& next = picture(shown_);
    next.parent()->to_front();
    next.alpha = 0;
    item_.create_transition("flip", next, {.alpha = 1, .time = 150.0 + 20 * (flips - left + 1),
                                           .on_complete = [this, &before, left] {
                                               before.alpha = 0;
                                               if (left > 1) flip(left - 1);
                                           }});
}

}  // namespace

void add_palette_functions(room_item& item) { item.own<palette>(item); }

}  // namespace artroom
