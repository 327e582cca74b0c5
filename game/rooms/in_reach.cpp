#include "game/rooms/in_reach.hpp"

#include <algorithm>
#include <cmath>

#include "engine/stage.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/rooms/solid_parts.hpp"
#include "game/ui/lib_interface.hpp"

using engine::box;

namespace {

constexpr float fingertip = 25;            // so much of a thing can be taken, or all of it
constexpr float shoulders = 55, toes = 20;  // so far apart are two heroes, aside or in depth
constexpr float before_a_seat = 60;        // nearer than this one hides who sits there
constexpr float behind_a_seat = 50;        // nearer than this he hides too much

float overlap(float min_1, float max_1, float min_2, float max_2) {
    return std::max(0.0f, std::min(max_1, max_2) - std::max(min_1, min_2));
}

}  // namespace

bool is_drawn_over(const engine::display_object& one, const engine::display_object& other) {
    const auto line_of = [](const engine::display_object& object) {
        std::vector<const engine::display_object*> line{&object};
        while (line.back()->parent()) line.push_back(line.back()->parent());
        std::ranges::reverse(line);
        return line;
    };
    const auto a = line_of(one), b = line_of(other);
    const auto [in_a, in_b] = std::ranges::mismatch(a, b);
    if (in_a == a.end() || in_b == b.end()) return false;
    const engine::group& around = *(*in_a)->parent();
    return around.index_of(**in_a) > around.index_of(**in_b);
}

static const room_item& standing(const room_item& item) {
    const room_item* stands = &item;
    while (stands->parent_obj) stands = stands->parent_obj.get();
    return *stands;
}

float floor_depth(const room_object& room, const room_item& item) {
    const engine::group& floor = *room.layer("floor");
    const room_item& stands = standing(item);
    if (stands.parent() == &floor) return floor.to_content({0, stands.reorder_y.value_or(stands.y)}).y;
    return is_drawn_over(stands, floor) ? std::numeric_limits<float>::infinity() : floor.to_content({}).y;
}

float hidden_part(const box& thing, const box& cover) {
    return overlap(cover.x_min, cover.x_max, thing.x_min, thing.x_max) *
           overlap(cover.y_min, cover.y_max, thing.y_min, thing.y_max) / (thing.width() * thing.height());
}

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

bool is_behind_hero(const room_object& room, const box& thing, const room_item& taker) {
    const float depth = floor_depth(room, taker);
    return std::ranges::any_of(room.heroes.character_objects.all(), [&](const hero_item* hero) {
        const float his = floor_depth(room, *hero);
        return standing(*hero).parent() == room.layer("floor") &&
               (his > depth || (his == depth && is_drawn_over(*hero, taker))) &&
               hidden_part(thing, hero->bounds_without_shadow()) > 0.5f;
    });
}

bool is_before_somebody(const room_object& room, const box& at_rest) {
    constexpr float half = 30, tall = 100;
    return std::ranges::any_of(room.heroes.character_objects.all(), [&](const hero_item* hero) {
        const engine::point feet = hero->to_content({});
        return !hero->in_inventory && !hero->is_focus && at_rest.y_max > feet.y - toes &&
               hidden_part({feet.x - half, feet.y - tall, feet.x + half, feet.y}, at_rest) > 0.2f;
    });
}

std::optional<float> depth_of_cover(const room_object& room, const room_item& item, const box& at_rest, float depth) {
    constexpr float corner = 0.2f;
    const engine::group& floor = *room.layer("floor");
    const bool is_hero = dynamic_cast<const hero_item*>(&item);  // they stand before each other as they are put
    float hidden = 0, foremost = depth;
    for (room_item* other : room.moveable_objects.all()) {
        if (other == &item || other->parent() != &floor || (is_hero && other->as_hero())) continue;
        const box seen = seen_bounds(*other, &engine::display_object::content_transform, !is_hero);
        const float its_depth = floor_depth(room, *other), part = hidden_part(at_rest, seen);
        if (its_depth > depth && part > corner) hidden += part, foremost = std::max(foremost, its_depth);
    }
    if (hidden > 0.5f) return foremost;
    return {};
}

// Where the others stand, or will when they have landed.
static std::vector<std::pair<const hero_item*, engine::point>> others(const room_object& room, const hero_item& hero) {
    std::vector<std::pair<const hero_item*, engine::point>> found;
    for (const hero_item* other : room.heroes.character_objects.all())
        if (other != &hero && !other->in_inventory && !other->is_focus)
            found.emplace_back(
                other, other->parent()->to_content({other->p_x.value_or(other->x), other->p_y.value_or(other->y)}));
    return found;
}

bool is_on_somebody(const room_object& room, const hero_item& hero, const box& at_rest) {
    return std::ranges::any_of(others(room, hero), [&](const auto& entry) {
        const auto& [other, feet] = entry;
        const float before = at_rest.y_max - feet.y;
        const bool sits = other->in_container;
        return std::abs(at_rest.centre().x - feet.x) < shoulders && before > (sits ? -behind_a_seat : -toes) &&
               before < (sits ? before_a_seat : toes);
    });
}

float crowding(const room_object& room, const hero_item& hero, const box& at_rest) {
    constexpr float tall = 130;
    const auto drawn = [half = at_rest.width() / 2](engine::point feet) {
        return box{feet.x - half, feet.y - tall, feet.x + half, feet.y};
    };
    float most = 0;
    for (const auto& [other, feet] : others(room, hero))
        most = std::max(most, hidden_part(drawn({at_rest.centre().x, at_rest.y_max}), drawn(feet)));
    return most;
}
