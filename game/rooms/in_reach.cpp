#include "game/rooms/in_reach.hpp"

#include <algorithm>
#include <cmath>

#include "engine/stage.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/ui/lib_interface.hpp"

using engine::box;

namespace {

constexpr float fingertip = 25;            // so much of a thing can be taken, or all of it
constexpr float shoulders = 55, toes = 12;  // so far apart are two heroes, aside or in depth
constexpr float before_a_seat = 60;        // nearer than this one hides who sits there

float overlap(float min_1, float max_1, float min_2, float max_2) {
    return std::max(0.0f, std::min(max_1, max_2) - std::max(min_1, min_2));
}

}  // namespace

// Each button lies over one end of the room, which can be scrolled until that end is seen, and no further.
bool is_under_button(const room_object& room, const box& thing) {
    const auto& display = lib_interface::interface;
    if (!display) return false;
    const room_wrapper& wrapper = room.wrapper_ref;
    const float raised = wrapper.y - engine::content_height / 2;
    const float width = std::min(fingertip, thing.width()), height = std::min(fingertip, thing.height());
    auto covers = [&](const char* name, float inner_edge, float scrolled_to, float inwards) {
        const round_button& button = display->button(name);
        const float half = button.width() / 2, seen = inner_edge - wrapper.back().x + scrolled_to;
        return button.visible && (seen - button.x) * inwards < half + width &&
               thing.y_min - raised > button.y - half - height;
    };
    return covers("home_button", thing.x_max, 0, 1) || covers("char_button", thing.x_min, wrapper.right_end(), -1);
}

std::optional<float> depth_of_cover(const room_object& room, const room_item& item, const box& at_rest, float depth) {
    const engine::group& floor = *room.layer("floor");
    std::optional<float> foremost;
    for (room_item* other : room.moveable_objects.all()) {
        if (other == &item || other->parent() != &floor || other->as_hero()) continue;
        const float its_depth = floor.to_content({0, other->reorder_y.value_or(other->y)}).y;
        if (its_depth <= depth) continue;
        const box cover = other->bounds_without_shadow();
        const float hidden = overlap(cover.x_min, cover.x_max, at_rest.x_min, at_rest.x_max) *
                             overlap(cover.y_min, cover.y_max, at_rest.y_min, at_rest.y_max);
        if (hidden > at_rest.width() * at_rest.height() / 2)
            foremost = std::max(foremost.value_or(its_depth), its_depth);
    }
    return foremost;
}

bool is_on_somebody(const room_object& room, const hero_item& hero, const box& at_rest) {
    return std::ranges::any_of(room.heroes.character_objects.all(), [&](const hero_item* other) {
        if (other == &hero || other->in_inventory || other->is_focus) return false;
        const engine::point feet =
            other->parent()->to_content({other->p_x.value_or(other->x), other->p_y.value_or(other->y)});
        const float before = at_rest.y_max - feet.y;
        return std::abs(at_rest.centre().x - feet.x) < shoulders && before > -toes &&
               before < (other->in_container ? before_a_seat : toes);
    });
}
