#include "game/rooms/room_heroes.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/services/heroes.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/mini_character.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/wardrobe_item.hpp"

using engine::point;

namespace {

// Where a part of a hero is: so many heights above his feet, within so many points.
struct circle {
    std::string_view part;
    float height, radius;
};
constexpr circle body{"", 0.47f, 48};
constexpr circle circles[] = {  // clothes are meant for whoever they are held over, not only where they sit
    {"head", 0.6f, 35}, {"hat", 0.8f, 45}, {"glasses", 0.45f, 35}, {"dress", 0.25f, 42}, {"instrument", 0.27f, 30}};
constexpr float hand_radius = 20, mouth_radius = 30;

// In the hero's own coordinates; one without arms in his skeleton has them where arms are.
point hand_of(const hero_character& hero, bool front) {
    const float height = hero.bounds().height();
    return hero.hand(front).value_or(front ? point{15, -0.2f * height} : point{-25, -0.22f * height});
}

struct spot {
    point centre;
    float radius;
};

spot spot_of(const hero_item& hero, std::string_view part) {
    if (part == "hand_front" || part == "hand_back") {
        const bool front = part == "hand_front";
        const point hand = hero.character.to_content(hand_of(hero.character, front));
        return {{hand.x + (front ? -5 : 2), hand.y + (front ? 1 : 3)}, hand_radius};
    }
    if (part == "mouth") {
        const float k = hero.character.potion_size;
        return {hero.to_content({(hero.character.mouth_pos.x - 4) * k, (hero.character.mouth_pos.y - 4) * k}),
                mouth_radius};
    }
    const auto* found = std::ranges::find(circles, part, &circle::part);
    const circle& c = found == std::end(circles) ? body : *found;
    const point feet = hero.to_content({});
    return {{feet.x, feet.y - c.height * hero.content_bounds().height()}, c.radius};
}

// How near the viewer a hero is, also on a seat.
float depth_of(const hero_item& hero, const room_object& room) {
    float depth = hero.y;
    for (const engine::group* around = hero.parent(); around && around->parent() != &room; around = around->parent())
        depth += around->y;
    return depth;
}

}  // namespace

// ---- making them ----

hero_item* room_heroes::find(int id) const {
    for (hero_item* hero : character_objects.all())
        if (hero->hero_id == id) return hero;
    return nullptr;
}

hero_item* room_heroes::add_character(int id, float x, float y, bool is_sitting) {
    if (hero_item* there = find(id)) return there;
    const hero_record* record = services::lib_inventory.find(id);
    auto character = record ? services::lib_character.new_character(id) : nullptr;
    if (!character) return nullptr;
    character->set_sitting(is_sitting);
    auto& hero = room_.layer("floor")->add<hero_item>(room_, std::move(character), *record, x, y);
    hero.move_to(&room_);
    room_.items_array[hero.idx] = hero;
    room_.moveable_objects.add(hero);
    room_.obstacle_objects.add(hero);
    character_objects.add(hero);
    return &hero;
}

// ---- who is where ----

std::vector<hero_item*> room_heroes::reachable(need what) {
    const bool down = curtain && curtain->is_opened == true;
    const engine::box cloth = down ? curtain->content_bounds() : engine::box{};
    auto is_hidden = [&](const hero_item& hero) {
        const point feet = hero.to_content({});
        return down && !hero.is_focus && feet.y < cloth.y_max && feet.x > cloth.x_min && feet.x < cloth.x_max;
    };
    auto is_free = [&](const hero_item& hero) {
        return what == need::him || (what == need::mouth ? !hero.vessel : !hero.busy);
    };
    std::vector<hero_item*> heroes;
    for (hero_item* hero : character_objects.all())
        if (!hero->in_inventory && !is_hidden(*hero) && is_free(*hero)) heroes.push_back(hero);
    return heroes;
}

hero_item* room_heroes::point_in_character(float x, float y, std::string_view part, float extra_radius,
                                           bool skip_hazard_dress) {
    hero_item* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    const bool to_hold = part.starts_with("hand") || part == "instrument";
    for (hero_item* hero : reachable(part == "mouth" ? need::mouth : to_hold ? need::hands : need::him)) {
        if (skip_hazard_dress && hero->character.has_hazard_dress) continue;
        if (part == "mouth" && (!hero->can_eat || hero->character.animations_def().cant_eat)) continue;
        const spot at = spot_of(*hero, part);
        const float off = distance(at.centre, {x, y});
        if (off > at.radius + extra_radius || off > least) continue;
        nearest = hero;
        least = off;
    }
    return nearest;
}

room_heroes::hand room_heroes::point_in_character_hand(float x, float y) {
    auto heroes = reachable(need::hands);
    std::ranges::stable_sort(heroes, std::greater(), [&](const hero_item* hero) { return depth_of(*hero, room_); });
    for (hero_item* hero : heroes) {
        const point p = hero->character.to_local({x, y});
        const point front = hand_of(hero->character, true), back = hand_of(hero->character, false);
        const float to_front = distance(p, {front.x - 1, front.y + 5}), to_back = distance(p, {back.x - 1, back.y + 6});
        if (engine::holds(hero->character.head_polygon, p) || engine::holds(hero->character.body_polygon, p))
            return {hero, to_front < to_back};
        if (to_back < 10) return {hero, false};
    }
    if (hero_item* hero = point_in_character(x, y, "hand_front")) return {hero, true};
    return {point_in_character(x, y, "hand_back"), false};
}

// ---- every frame ----

void room_heroes::check_character_pos() {
    const engine::box screen = engine::screen::play_area();
    for (hero_item* hero : character_objects.all()) {
        const engine::box drawn = hero->content_bounds();
        const bool in_view = !hero->in_inventory && drawn.x_max >= screen.x_min && drawn.x_min <= screen.x_max;
        hero->is_on_screen = hero->visible && (hero->is_focus || in_view);
    }
}

// Who can't be seen isn't posed; his clips go on when the present one would end.
void room_heroes::step_hero(hero_item& item, double now) {
    hero_character& hero = item.character;
    constexpr int main = 1;
    const bool busy = std::ranges::any_of(std::initializer_list<int>{main, 3, 6, 7, 8},
                                          [&](int track) { return hero.is_playing(track); });
    const double seconds = (now - item.last_delta_time) / 1000;
    if (item.is_on_screen || hero.eyes_back_transition) {
        item.last_delta_time = now;
        if (busy || hero.follow_eyes || hero.eyes_back_transition || !hero.potion_mode.empty()) hero.update(seconds);
    } else if (!busy) {
        item.last_delta_time = now;
    } else if (hero.is_playing(main) && hero.time_left(main) <= seconds) {
        hero.update_without_transform(seconds);
        item.last_delta_time = now;
    }
}

void room_heroes::eyes_follow() {
    room_item* carried = eyes_follow_object.get();
    auto look = [&](auto& character, bool follows) {
        if (!follows && !character.follow_eyes) return;
        character.set_eyes_target(follows ? carried : nullptr);
        character.set_follow_eyes(follows);
    };
    for (hero_item* hero : character_objects.all()) {
        const bool free = !hero->character.is_playing(1) || (carried && carried->is_food && hero->character.mouth_open);
        look(hero->character, carried && carried != hero && !hero->in_inventory && free);
    }
    for (room_item* incubator : incubators.all())
        if (mini_character* mini = mini_in(*incubator)) look(*mini, carried != nullptr);
}

void room_heroes::step() {
    check_character_pos();
    const double now = engine::clock::game_ms();
    for (hero_item* hero : character_objects.all()) engine::guarded("a hero's step", [&] { step_hero(*hero, now); });
    eyes_follow();
}

// ---- among each other ----

void room_heroes::character_no_no(bool active, room_item& item, float dx, float dy) {
    const point at = item.to_content({dx, dy});
    hero_item* hero = point_in_character(at.x, at.y, {}, item.on_character ? 5 : 0);
    if (hero && hero->busy) hero = nullptr;  // with his mouth full
    hero_item* before = item.on_character.get();
    if (hero == before && active) return;
    if (before) before->character.end_reaction("no_no");
    item.on_character = nullptr;
    if (!active || !hero) return;
    hero->character.set_animation_mode("no_no", hero->character.animation_mode == "no_no");
    item.on_character = hero;
}

void room_heroes::check_char_conversation(room_item& seat, bool stop) {
    room_item* partner = room_.find(seat.other_chair);
    if (!partner) return;
    hero_item* one = seat.get_character();
    hero_item* other = partner->get_character();
    if (stop || !one || !other) {
        for (hero_item* hero : {one, other})
            if (hero) hero->character.start_conversation(false);
        return;
    }
    if (engine::random_int(1, 2) == 1) std::swap(one, other);
    other->character.start_speaking = true;
    for (hero_item* hero : {one, other}) hero->character.start_conversation(true);
}

void room_heroes::add_wardrobe_item(hero_character& hero, const worn_piece& worn, const engine::touch_event& touch) {
    const clothes& piece = clothes::of(worn.kind);
    const int id = hero.*piece.worn;
    if (!id) return;
    const point at = room_.layer("front")->to_local(worn.at);
    auto& item = room_.layer("front")->add<wardrobe_item>(room_, piece, id, at.x, at.y,
                                                          std::copysign(1.0f, hero.parent_obj->x_scale));
    item.pull_off(hero, touch);
}
