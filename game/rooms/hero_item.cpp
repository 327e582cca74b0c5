#include "game/rooms/hero_item.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/bins_and_doors.hpp"
#include "game/rooms/containers.hpp"
#include "game/rooms/debug_draw.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/lib_items.hpp"
#include "game/rooms/mouth_of.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"

using engine::point;
using engine::touch_phase;

namespace {

constexpr float display_scale = 0.55f;
constexpr float turning_distance = 5;     // points of the finger
constexpr double rest_before_pulling = 150;  // ms
constexpr float short_step = 10, hard_landing = 40;  // points that he falls

item_placement placement_of(int id, float x, float y) {
    item_placement placement;
    placement.name = "character_" + std::to_string(id);
    placement.x = x, placement.y = y;
    return placement;
}

// Whoever in the room wants to know.
void tell(const char* event, const hero_item& hero) { engine::events::dispatch({event, {{"hero", hero.idx}}}); }

}  // namespace

hero_item::hero_item(room_object& room, std::unique_ptr<hero_character> made, const hero_record& record, float x,
                     float y)
    : room_item(placement_of(record.current_animal, x, y), {room}), character(*made), hero_id(record.current_animal),
      last_delta_time(engine::clock::game_ms()), roster_name_(record.name) {
    adopt(std::move(made));
    items["char"] = character;
    type = "character";
    character.parent_obj = *this;
    character.set_scale(display_scale);
    character.original_scale = character.start_scale = display_scale;
    character.y = -2;
    character.mouth_pos = to_local(mouth_of(character).to_content({}));
    character.breathe(true);
    character.add_shadow();
    shadow_.attach(character.layer("shadow"));

    is_moveable = true;
    pick_sound.names = {"pick_character_sound"};
    drop_sound.names = {"drop_character_sound"};
    drop_sound_once = true;
    enabled = true;
    pos = ++room.moveable_counter;
    // His drawn bounds, with the head free and the feet a little into the floor.
    control_data.set("obstacle_bounds", {{"offset", {{"yMin", 100}, {"yMax", -3}}}});
    room.drag.listen_to(*this);
    listen_on(*this);
    set_bounds();

    on_touch = [this](const item_event& event) { carried(event); };
    on_tap = [this](const item_event& event) {
        if (can_hit && !character.animations_def().cant_hit) character.punch(event);
    };
    on_remove_from = [this](room_item& seat) {
        room_ref->heroes.check_char_conversation(seat, true);
        can_eat = can_hit = true;
    };
    before_insert_into = [this](room_item& seat) {
        if (seat.cant_eat) can_eat = false;
        if (seat.cant_hit) can_hit = false;
    };
    on_drop_reached = [this] { character.squash(std::min(fall_ / hard_landing, 1.0f)); };
    after_drop = [this](bool restoring) {
        if (!restoring) tell("hero_landed", *this);
    };
    on_restore = [this] { stand_in_sight(*this); };  // he may have grown since
    lock.set(record.price);
    engine::events::listen(*this, "rented_item_event", [this](const engine::event&) { lock.check(); });
}

int hero_item::get_char_direction() const { return to_content({10, 0}).x > to_content({}).x ? 1 : -1; }

point hero_item::get_origin_offset(const engine::box& drawn) const {
    const point whole = room_item::get_origin_offset(drawn);
    return {whole.x * display_scale, whole.y * display_scale};
}

engine::json hero_item::state_entry() const {
    engine::json position = {{"x", p_x.value_or(x)}, {"y", p_y.value_or(y)}, {"pos", pos},
                             {"xScale", x_scale < 0 ? -1 : 1}, {"yScale", 1}, {"alpha", full_alpha()}};
    add_holder(position);
    return {{"position", position}, {"char_table", {{"id", hero_id}, {"is_sitting", character.is_sitting}}}};
}

// A potion's pose must show at once, not in the middle of its way.
void hero_item::settle_into(const std::string& animation_mode) {
    character.set_animation_mode(animation_mode);
    if (character.potion_mode.empty()) return;
    if (character.potion_animation_mode != "potion_ice") character.update(10);
    character.update(0);
}

// On the floor he comes out from behind what hides him now.
void hero_item::size_changed() {
    room_object& room = *room_ref;
    if (parent_obj) return stand_in_sight(*this);
    if (room.loading || dropping || parent() != room.layer("floor")) return;
    const landing place = calc_drop_point(
        room, *this, {.check_only = true, .no_debug_draw = true, .may_be_hidden = true, .nobody_takes = true});
    if (place.y < to_content({}).y + 1) return;
    room.drop_item(*this, place.y, place.x);
    save();
}

// ---- picked up: from the shelf he is pulled upwards, sideways the shelf scrolls ----

void hero_item::touch_began(const item_event& event) { pressed_clothes_ = character.clothes_at({event.x, event.y}); }

room_item::pick hero_item::pick_up(const item_event& event, bool far_enough) {
    if (!in_inventory) {
        constexpr float rests = 3;         // points that a finger which pulls his clothes hasn't moved before
        const bool moves = travel(event) > rests;
        if (moves && event.held_ms < rest_before_pulling) pressed_clothes_.reset();  // he himself is meant
        if (!far_enough) return pick::not_yet;
        if (!pressed_clothes_) return pick::now;
        room_ref->heroes.add_wardrobe_item(character, *pressed_clothes_, event);
        return pick::never;
    }
    hero_shelf* shelf = room_ref->wrapper_ref.inventory();
    if (!shelf || shelf->scroll_busy()) return pick::not_yet;
    if (!shelf->lets_out(event)) return pick::not_yet;
    if (!lock.shows_lock()) return pick::now;
    lock.offer();
    return pick::never;
}

void hero_item::touch_over(const item_event& event) {
    if (!in_inventory || !lock.exists()) return;
    const bool tapped = event.phase == touch_phase::ended && !is_stroke(event);
    if (is_focus) lock.check(true);
    else if (tapped && (lock.shows_lock() || lock.shows_rent())) lock.offer();
}

// ---- carried ----

void hero_item::carried(const item_event& event) {
    if (event.began()) return lifted(event);
    if (event.ended()) return dropped(event);
    turn_to(event);
    const room_wrapper& wrapper = room_ref->wrapper_ref;
    const float shelf_top = engine::screen::play_area().y_max + wrapper.y - engine::content_height / 2;
    in_inventory = wrapper.inventory() && to_content({}).y > shelf_top;
    show_char_drops(*room_ref, !event.is_back, *this);
}

void hero_item::lifted(const item_event& event) {
    turned_at_ = event.x;
    room_ref->wrapper_ref.front().insert_in_place(*this);
    character.set_sitting(false);
    character.start_hanging(true);
    character.show_shadow(false);
    character.make_wish(false);
    if (!character.animations_def().dont_cancel_on_move) character.clear_animation_mode();
    set_bounds();
    from_inventory_ = in_inventory;
    if (in_inventory) {
        room_ref->wrapper_ref.inventory()->remove_item(*this);
        lock.hide();
    }
    turn_to(event);
}

// He looks where he is pulled: a negative scale looks right.
void hero_item::turn_to(const item_event& event) {
    float side = std::copysign(1.0f, x_scale);
    if (event.limit_reached) side = event.x > engine::content_width / 2 ? -1 : 1;
    else if (!event.is_back && std::abs(event.x - turned_at_) > turning_distance) side = event.x > turned_at_ ? -1 : 1;
    if (side == std::copysign(1.0f, x_scale)) return;
    cancel_transition("touch_inflate");
    x_scale = -x_scale;
    turned_at_ = event.x;
    set_bounds();
}

void hero_item::dropped(const item_event& event) {
    character.start_hanging(false);
    if (from_inventory_ || in_inventory) character.set_potion();
    if (!character.potion_mode.empty()) settle_into(character.animation_mode);
    if (in_inventory) back_on_shelf(event);
    else into_room(event);
    show_char_drops(*room_ref, false, *this, !event.forced && !event.is_back);  // the player sends him through a door
    debug_draw::clear();
}

void hero_item::back_on_shelf(const item_event& event) {
    dont_inflate = true;
    character.show_shadow(false);
    character.touch_instrument(event);
    can_eat = can_hit = false;
    room_ref->wrapper_ref.inventory()->insert_item(*this);
    move_to(nullptr);
    tell("hero_back_on_shelf", *this);
}

void hero_item::into_room(const item_event& event) {
    room_object& room = *room_ref;
    room.layer("floor")->insert_in_place(*this);
    move_to(&room);
    can_eat = can_hit = true;
    const double now = engine::clock::game_ms();
    character.last_wish_time = from_inventory_ ? now - 10000 : std::max(now - 25000, character.last_wish_time);

    const landing place = room.drag.come_down(*this, event);
    const room_item* seat = parent_obj.get();
    character.show_shadow(place.on_floor || (seat && (seat->dont_sit || seat->is_container)));
    if (place.on_floor) {
        fall_ = p_y.value_or(y) - y;
        if (fall_ < short_step && !event.no_anim) character.squash(0.6f), fall_ = 0;  // he stands already
        if (character.animation_mode.empty()) settle_into("");
    }
    if (!from_inventory_) return;
    room.wrapper_ref.inventory()->close_up();
    utils::logEvent("character_from_inventory", {{"character", roster_name_}});
}
