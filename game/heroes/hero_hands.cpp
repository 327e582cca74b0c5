/*
 * Handles what a hero does with hands and mouth: putting down what he holds, eating and drinking,
 * clasping a thing, playing an instrument, and the particles his clips ask for. While he holds
 * something, watch keeps the outline of its picture, and drop_object uses it up to let the item
 * fall from where it was seen. clasp only starts the arms' clip and keeps the thing; reach then
 * fits the arms to it. Most of the state, such as the held item, the instrument and mouth_open,
 * lives in the hero himself.
 */
#include "game/heroes/hero_hands.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/heroes/hero.hpp"
#include "game/heroes/touch_shape.hpp"
#include "game/rooms/carry.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/keep_latest.hpp"
#include "game/rooms/put_down.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;
using services::preset_options;

namespace {

constexpr std::size_t most_photos = 3;
constexpr float old_instrument = -110;     // beside him: before him it would hide the new one
constexpr int clasping = 9;       // the track of the clip that lifts both arms
constexpr float arm_length = 72;  // of the raised one, to its palm
constexpr float shortest = 0.6f, longest = 1.35f;
constexpr float photo_places[] = {-80, -135, -190, 80, 135, 190, 245};  // before him, else behind him
constexpr float apart = 20;                // so that two photos are seen

// The photo itself is already among the room's objects, so it is left out. With another at 100, a
// place at 119 is too near and one at 120 isn't.
bool is_near_another(const room_item& photo, float x) {
    return std::ranges::any_of(photo.room_ref->moveable_objects.all(), [&](const room_item* other) {
        return other != &photo && other->idx.starts_with("photo") && std::abs(other->to_content({}).x - x) < apart;
    });
}

}  // namespace

// ---- putting down ----

void hero_hands::watch() {
    if (!hero_.last_hold_item) return;
    // An empty outline doesn't wipe out the last one, so corners are still there if the picture
    // has gone by the time he lets go. If both slots show something, object_r counts.
    for (auto name : {"object_l", "object_r"})
        if (auto corners = hero_.outline_of(hero_.skeleton->data->findSlot(name)); !corners.empty())
            held_corners_ = corners;
}

void hero_hands::drop_object(bool from_event, bool no_reorder) {
    // Both are taken out of the hero before anything else happens, so a second call finds nothing
    // left to drop.
    const engine::ref<room_item> item = std::exchange(hero_.last_hold_item, {});
    const std::vector<point> corners = std::exchange(held_corners_, {});
    if (!item) return;
    const engine::group& figure = *hero_.layer("character");
    grasp from{.hand = figure.to_content(hero_.hand_place(hero_.holding_hand == "front")),
              .lowest = hero_.to_content({0, 5}).y};
    for (point corner : corners) from.picture.push_back(figure.to_content(corner));
    const std::string held = item->hold_skin_name;
    for (const std::string& skin : {item->hold_skin_name_left, item->hold_skin_name_right, held})
        if (!skin.empty()) hero_.wardrobe.remove(skin);

    hero_item* me = hero_.parent_obj.get();  // it falls in front of him
    // He counts as an obstacle only for this one search, whatever he was before, and gets his own
    // value back afterwards.
    const bool usually = me && std::exchange(me->is_obstacle, true);
    put_down(*item, from, no_reorder);
    if (me) me->is_obstacle = usually;
    room_object* room = hero_.room();
    // The item is asked for again, as it may be gone once it has been put down.
    if (item && room && from_event && item->properties.value("leaves_photos", false)) leave_photo(*room);
}

// The clip that takes the picture tells by its last letter which one. A room keeps the latest three.
void hero_hands::leave_photo(room_object& room) {
    const auto clip = hero_.skeleton->state->current(1);
    if (!clip) return;
    // A clip whose name ends in "b" gives "photob". is_near_another knows photos by the beginning
    // of their idx, so the kind has to start with "photo".
    const std::string kind = std::string("photo") + clip->clip->name.back();
    item_placement placement;
    placement.name = room.get_unique_idx(kind);
    placement.id = kind, placement.layer = "floor";
    const point hand = room.layer("floor")->to_local(hero_.to_content(hero_.hand_place(true)));
    placement.x = hand.x, placement.y = hand.y;
    room_item* photo = room.add_item(placement);
    if (!photo) return;
    keep_latest(*photo, "photos_in_room", most_photos);
    photo->dropping_holded_item = true;    // it leaves him in sight
    put_down(*photo, place_for(*photo), true);
}

// Where he stands near a wall or a table, several of them would land on one spot.
point hero_hands::place_for(room_item& photo) const {
    const point from = photo.to_content({});
    const engine::box screen = engine::screen::play_area();
    const auto beside = [&](float way) { return point{hero_.to_content({way, 0}).x, from.y}; };
    // The first place that is on the screen and where the photo wouldn't land near another is
    // taken. For an unmirrored, unscaled hero at 70 on a screen that begins at 0, -80, -135 and
    // -190 all fall off the left side, so 80 is the first to be tried, at 150.
    for (const float way : photo_places) {
        const point at = beside(way);
        if (at.x < screen.x_min + apart || at.x > screen.x_max - apart) continue;
        // This only asks where the photo would land, since a wall or table may shift it away from
        // the place that was tried.
        const landing place = calc_drop_point(
            *photo.room_ref, photo, {.check_only = true, .no_debug_draw = true, .beside = {at.x - from.x, 0}});
        if (!is_near_another(photo, place.x.value_or(at.x))) return at;
    }
    // If every place is taken or off the screen, photos may lie on one another.
    return beside(photo_places[0]);
}

// ---- mouth ----

point hero_hands::mouth() const { return {hero_.layer("mouth")->x, hero_.layer("mouth")->y}; }

void hero_hands::open_mouth(bool open) {
    if (hero_.potions.is_iced()) return;
    // Asking again while it is open doesn't start the mode anew. Closing ends the mode only if it
    // is still this one; another reaction that has replaced it goes on.
    if (open && !hero_.mouth_open) {
        hero_.set_animation_mode("open_mouth");
    } else if (!open && hero_.animation_mode == "open_mouth") {
        hero_.empty_track(1);
        hero_.end_reaction("open_mouth");
        hero_.update(0);                   // at once: who does nothing isn't posed anew
    }
    hero_.mouth_open = open;
}

void hero_hands::start_chewing() {
    if (hero_.potions.is_iced()) return;
    hero_.set_animation_mode("start_chewing", false, true);
    // Cleared here, so that the next bite can open his mouth again: open_mouth(true) does nothing
    // to the mode while this is set.
    hero_.mouth_open = false;
    hero_.teeth_dirty_time = 0;
    economy::earn(0.01);
    const point at = mouth();
    services::lib_particles.preset(
        "food_particles", preset_options{.play = true, .x = at.x, .y = at.y, .group = hero_, .id = hero_.number});
}

void hero_hands::start_drinking() {
    hero_.set_animation_mode("drink", false, true);
    // Set while he drinks, so that open_mouth(true) doesn't replace the drinking with its own
    // mode.
    hero_.mouth_open = true;
}

void hero_hands::end_drinking() {
    hero_.set_animation_mode("drink_end", false, true);
    hero_.mouth_open = false;
    hero_.teeth_dirty_time = 0;
    economy::earn(0.01);
}

void hero_hands::clasp(engine::display_object* thing) {
    clasped_ = thing;
    if (thing) hero_.play(clasping, "CLASP");
    else hero_.empty_track(clasping);
}

// The clip has lifted the arms; here they turn and stretch until each palm lies at its side of the thing.
void hero_hands::reach() {
    drawn_skeleton& figure = *hero_.skeleton;
    const engine::display_object* thing = clasped_.get();
    // The thing may have gone without a call to clasp; then the arms are let down here.
    if (!thing && figure.state->current(clasping)) hero_.empty_track(clasping);
    if (!thing) return;
    const engine::box whole = thing->bounds();  // of a tilted one its sides are above and below
    const float middle = whole.centre().y;
    point sides[] = {figure.group->to_local(thing->to_content({whole.x_min, middle})),
                     figure.group->to_local(thing->to_content({whole.x_max, middle}))};
    // In a mirrored figure left and right change places. Sorted by x, the smaller one always goes
    // to L_arm.
    if (sides[0].x > sides[1].x) std::swap(sides[0], sides[1]);
    for (int front : {0, 1}) {
        const int arm = hero_.bone(front ? "R_arm" : "L_arm");
        const skeletal::vec2 way = figure.way_to(arm, {sides[front].x, sides[front].y});
        // How far the arm must stretch, as a share of its own length at the figure's scale. At
        // scale 1 a way of 72 gives 1; a way of 36 gives 0.5, which is held at 0.6, and 144 gives
        // 2, held at 1.35.
        const float length = skeletal::length(way) / (arm_length * std::abs(figure.x_scale));
        // Unrotated, the arm points along 90 degrees, so a way of 90 gives rotation 0. The value
        // replaces what the clip has set and isn't added to it.
        figure.value(arm, skeletal::place::rotation) = skeletal::angle(way) - 90;
        figure.value(arm, skeletal::place::scale_y) = std::clamp(length, shortest, longest);
    }
}

// ---- what clips sprinkle ----

void hero_hands::start_particles(std::string_view which) {
    auto here = [&](const char* preset, float x, float y, preset_options options = {}) {
        options.play = true;
        options.x = x, options.y = y;
        options.id = hero_.number;
        if (!options.group) options.group = hero_;
        services::lib_particles.preset(preset, options);
    };
    if (which == "fart") {
        if (!tavrin_settings.disable_crude_humor) here("fart_particles", 30, -15, {.group = hero_.layer("shadow")});
    } else if (which == "ice_explosion") {
        here("char_ice_break_particles", -10, -110);
    } else if (which == "heart") {
        here("char_heart_particles", mouth().x, mouth().y - 50);
    } else if (which == "bubbles") {
        here("char_bubble_particles", mouth().x, mouth().y);
    } else if (which == "snow") {
        if (tavrin_settings.pack("christmas")) here("ball_snow_particles", -50, 0, {.draw_parent = hero_.parent()});
    } else if (which == "bubble_play") {
        here("dish_particles", -30, -40, {.loop = true});
    } else if (which == "bubble_stop") {
        // The loop is stopped by the same id it was started with, his number.
        services::lib_particles.preset("dish_particles", preset_options{.stop = true, .id = hero_.number});
    } else if (which == "bubble" && hero_.last_hold_item && hero_.room()) {
        const int kind = hero_.last_hold_item->properties.value("bubble_id", 0);
        engine::group* layer = hero_.room()->layer("front0");
        const int ring = hero_.bone("item_r2");
        // The bubble comes from the ring's bone, or from his hand if the skeleton has none. The
        // point goes from the figure through the content into the room's layer, where the bubble
        // is drawn.
        const point at = layer->to_local(
            hero_.layer("character")->to_content(ring < 0 ? hero_.hand_place(true) : hero_.place_of(ring)));
        const float direction = hero_.parent_obj->x_scale < 0 ? 90 : -90;
        services::lib_particles.preset("bubble_particles", preset_options{.play = true,
                                                                          .one_shot = true,
                                                                          .x = at.x,
                                                                          .y = at.y,
                                                                          .group = layer,
                                                                          .id = kind,
                                                                          .override_direction = direction});
    }
}

// ---- instruments ----

void hero_hands::set_instrument(int id, room_item* item) {
    if (hero_.instrument_id) hero_.wardrobe.remove("instrument" + std::to_string(hero_.instrument_id));
    // The hero lets go of the old instrument before its handler runs, so the handler finds
    // instrument_obj empty. The handler may also remove the item, hence the second check before it
    // is carried off.
    const engine::ref<room_item> old = std::exchange(hero_.instrument_obj, {});
    if (old && old->is_moveable) {
        const point feet = hero_.to_content({}), beside = hero_.to_content({old_instrument, 15});
        const point place = old->parent()->to_local(feet);
        old->visible = true;
        old->x = place.x, old->y = place.y;
        old->on_instrument_remove(item_event());
        if (old) carry(*old, feet, beside, true);
    }
    if (id) hero_.wardrobe.add("instrument" + std::to_string(id));
    hero_.instrument_id = id;
    hero_.instrument_obj = item;
    hero_.update(0);
    // His last wish now counts as at most 25 seconds old. At 100000 ms, a wish from 60000 is moved
    // to 75000, and one from 90000 stays.
    hero_.last_wish_time = std::max(hero_.last_wish_time, engine::clock::game_ms() - 25000);
    // One touch shape serves all instruments: it is made with the first, and looks up the slot
    // that shows one whenever its outline is asked for.
    if (!id || hero_.item("instrument_polygon")) return;

    auto& shape = hero_.add_item<touch_shape>("instrument_polygon", *hero_.layer("wardrobe_touch"), [this] {
        const auto& slots = hero_.skeleton->slots;
        const auto box = std::ranges::find_if(slots, [](const auto& slot) {
            const auto* shown = slot.attachment.get();
            return shown && !shown->drawn() && shown->name.starts_with("instrument");
        });
        return box == slots.end() ? std::vector<point>() : hero_.outline_of(int(box - slots.begin()));
    });
    shape.touch = [this](const engine::touch_event& event) { return touch_instrument(item_event(event)), true; };
}

void hero_hands::touch_instrument(const item_event& event) {
    if (!hero_.instrument_obj) return;
    // The event is copied to add who is playing; what the touch does is left to the instrument.
    item_event with_hero = event;
    with_hero.character = hero_.parent_obj.get();
    hero_.instrument_obj->on_instrument_remove(with_hero);
}
