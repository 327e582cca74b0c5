/*
 * Fires confetti from two sides as soon as the finger comes down, provided the room has the item
 * that holds the pieces. For 200 ms afterwards further touches are ignored, even the release, so
 * the timer's end has to set the picture by whether the box is still in focus.
 */
#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/particles/confetti.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

namespace {

constexpr float aside = 260;                   // points from the middle of the stage

// Of hearts each side gets one colour of either pair.
std::vector<int> colours(int kind) {
    std::vector<int> all{1, 2, 3, 4};
    if (kind != 2) return utils::shuffle_array(all), all;
    std::vector<int> one{1, 2}, other{3, 4};
    utils::shuffle_array(one), utils::shuffle_array(other);
    // The pairs alternate, so the first two and the last two entries each hold one of either pair:
    // {2, 1} and {3, 4} give {2, 3, 1, 4}.
    return {one[0], other[0], one[1], other[1]};
}

// From both wings of the stage.
void burst(room_item& box) {
    room_item* over = box.room_ref->find("confetti_particles");
    if (!over) return;
    const int kind = box.properties.value("particle_id", 1);
    const std::vector<int> mixed = colours(kind);
    for (int direction : {1, -1}) {
        auto& pieces = lib_particles::confetti(
            {.x = -aside * float(direction), .y = -engine::screen::play_area().height() / 2, .direction = direction,
             .colors = mixed, .kind = kind});
        over->insert(pieces);
    }
    sounds::play_sound("confetti_trigger");
}

}  // namespace

void add_confetti_box_functions(room_item& box) {
    box.on_touch = [&box](const item_event& event) {
        if (box.timers["press"].running()) return;
        show_either(box, event.ended(), "up", "down");
        if (!event.began()) return;
        burst(box);
        box.create_timer("press", 200, [&box] { show_either(box, !box.is_focus, "up", "down"); });
    };
}

}  // namespace musicroom
