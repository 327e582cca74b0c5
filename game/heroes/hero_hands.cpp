#include "game/heroes/hero_hands.hpp"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/services.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/heroes/hero.hpp"
#include "game/heroes/touch_shape.hpp"
#include "game/rooms/carry.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;
using services::preset_options;

namespace {

constexpr std::string_view photos = "photos_in_room";
constexpr std::size_t most_photos = 3;

void pay(double progress) { engine::events::dispatch({"coins_progress", {{"progress", progress}}}); }
point middle(point a, point b) { return {(a.x + b.x) / 2, (a.y + b.y) / 2}; }
float distance(point a, point b) { return std::hypot(a.x - b.x, a.y - b.y); }

}  // namespace

// ---- putting down ----

void hero_hands::watch() {
    if (!hero_.last_hold_item) return;
    for (auto name : {"object_l", "object_r"})
        if (auto corners = hero_.outline_of(hero_.skeleton->data->findSlot(name)); !corners.empty())
            held_corners_ = corners;
}

std::optional<hero_hands::grip> hero_hands::grip_now() const {
    if (held_corners_.size() != 4) return {};
    point corners[4];                      // upper left, lower left, lower right, upper right
    for (int i = 0; i < 4; ++i) corners[i] = hero_.layer("character")->to_content(held_corners_[i]);
    const point top = middle(corners[0], corners[3]), bottom = middle(corners[1], corners[2]);
    return grip{bottom, distance(corners[0], corners[3]), distance(corners[0], corners[1]),
                std::atan2(top.x - bottom.x, bottom.y - top.y) / skeletal::radians};
}

// The thing goes the way of every drop, from where it was hidden to the point below his hand.
void hero_hands::drop_object(bool from_event, bool no_reorder) {
    const engine::ref<room_item> item = std::exchange(hero_.last_hold_item, {});
    const std::optional<grip> from = grip_now();
    held_corners_.clear();
    if (!item) return;
    const std::string held = item->hold_skin_name;
    for (const std::string& skin : {item->hold_skin_name_left, item->hold_skin_name_right, held})
        if (!skin.empty()) hero_.wardrobe.remove(skin);

    engine::group& figure = *hero_.layer("character");
    point at = from ? from->bottom : figure.to_content(hero_.hand_place(hero_.holding_hand == "front"));
    const float turn = from ? from->angle : 0, rest = item->rotation_now();
    const bool upside_down = std::abs(std::remainder(turn - rest, 360.0f)) > 90;
    if (upside_down) at.x += item->content_bounds().width() / 2;
    at.y = std::min(
        {at.y, hero_.to_content({0, 5}).y, item->limit_y_max.value_or(engine::screen::play_area().y_max - 10)});

    put_down(*item, at, no_reorder);
    if (item) settle(*item, from, upside_down ? -turn : turn);
    room_object* room = hero_.room();
    if (item && room && from_event && item->idx == "camera") leave_photo(*room);
}

void hero_hands::put_down(room_item& item, point at, bool no_reorder) {
    const engine::ref<room_item> alive(item);
    item.is_in_hand = nullptr;
    item.visible = item.enabled = item.dropping_holded_item = true;
    hero_item* me = hero_.parent_obj.get();
    const bool usually = me && std::exchange(me->is_obstacle, true);
    carry(item, item.to_content({}), at);
    if (me) me->is_obstacle = usually;
    if (!alive) return;
    item.dropping_holded_item = item.was_moved = false;
    if (!no_reorder) item.room_ref->reorder_items(item.idx, item.p_y);
}

// From the size and angle that it had in his hand to its own.
void hero_hands::settle(room_item& item, const std::optional<grip>& from, float angle) {
    if (!from) return;
    const engine::box own = item.content_bounds();
    const float side = std::copysign(1.0f, item.x_scale);
    if (!item.properties.value("dont_scale_after_release", false) && own.width() > 0 && own.height() > 0) {
        const float size =
            std::clamp(std::max(from->width, from->height) / std::max(own.width(), own.height()), 0.3f, 1.5f);
        item.x_scale = side * size, item.y_scale = size;
        item.create_transition("touch_inflate", item,
                               {.x_scale = side, .y_scale = 1, .time = 200, .shape = engine::easings::in_sine});
    }
    const float end = item.rotation_now();
    item.rotate_group->rotation = angle;
    item.create_transition("rotate", *item.rotate_group,
                           {.rotation = end, .time = 200, .shape = engine::easings::out_sine});
}

// The clip that takes the picture tells by its last letter which one. A room keeps the latest three.
void hero_hands::leave_photo(room_object& room) {
    const auto clip = hero_.skeleton->state->current(1);
    if (!clip) return;
    const std::string kind = std::string("photo") + clip->clip->name.back();
    item_placement placement;
    placement.name = room.get_unique_idx(kind);
    placement.id = kind, placement.layer = "floor";
    const point hand = room.layer("floor")->to_local(hero_.to_content(hero_.hand_place(true)));
    placement.x = hand.x, placement.y = hand.y;
    room_item* photo = room.add_item(placement);
    if (!photo) return;
    put_down(*photo, hero_.to_content(hero_.hand_place(true)), true);

    engine::json kept = room.state.value(photos);
    if (!kept.is_array()) kept = engine::json::array();
    while (kept.size() >= most_photos) {
        const std::string oldest = kept.front().value("idx", "");
        kept.erase(kept.begin());
        if (room_item* old = room.find(oldest)) {
            const point at = room.layer("front1")->to_local(old->to_content({}));
            services::lib_particles.preset(
                "dust_particles", preset_options{.play = true, .x = at.x, .y = at.y, .group = room.layer("front1")});
            room.destroy_and_remove_item(*old);
        }
        room.set_state(oldest, nullptr, true);
    }
    kept.push_back({{"idx", placement.name}});
    room.state.set_value(photos, kept);
}

// ---- mouth ----

point hero_hands::mouth() const {
    const float size = hero_.original_scale * (hero_.baby_potion_mode ? 2 : 1);
    return {hero_.mouth_pos.x / size, hero_.mouth_pos.y / size};
}

void hero_hands::open_mouth(bool open) {
    if (hero_.potions.is_iced()) return;
    if (open && !hero_.mouth_open) {
        hero_.save_last_animation_mode();
        hero_.set_animation_mode("open_mouth");
    } else if (!open && hero_.mouth_open) {
        hero_.empty_track(1);
        hero_.set_animation_mode(std::exchange(hero_.last_animation_mode, {}));
    }
    hero_.mouth_open = open;
}

void hero_hands::start_chewing() {
    if (hero_.potions.is_iced()) return;
    hero_.set_animation_mode("start_chewing", false, true);
    hero_.mouth_open = false;
    hero_.teeth_dirty_time = 0;
    hero_.go_to_last_animation_mode = true;
    pay(0.01);
    const point at = mouth();
    services::lib_particles.preset(
        "food_particles", preset_options{.play = true, .x = at.x, .y = at.y, .group = hero_, .id = hero_.number});
}

void hero_hands::start_drinking() {
    hero_.set_animation_mode("drink", false, true);
    hero_.mouth_open = true;
}

void hero_hands::end_drinking() {
    hero_.set_animation_mode("drink_end", false, true);
    hero_.mouth_open = false;
    hero_.teeth_dirty_time = 0;
    pay(0.01);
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
    } else if (which == "snow") {
        if (tavrin_settings.pack("christmas")) here("ball_snow_particles", -50, 0, {.draw_parent = hero_.parent()});
    } else if (which == "bubble_play") {
        here("dish_particles", -30, -40, {.loop = true});
    } else if (which == "bubble_stop") {
        services::lib_particles.preset("dish_particles", preset_options{.stop = true});
    } else if (which == "bubble" && hero_.last_hold_item && hero_.room()) {
        // The three bubble wands, each with bubbles of its own.
        constexpr std::array wands{"object176", "object177", "object178"};
        const auto wand = std::ranges::find(wands, hero_.last_hold_item->hold_skin_name);
        const int kind = wand == wands.end() ? 0 : int(wand - wands.begin()) + 1;
        engine::group* layer = hero_.room()->layer("front0");
        const int ring = hero_.bone("item_r2");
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
        hero_.create_timer("delay_disable_bubble", 300, [kind] {
            services::lib_particles.preset("bubble_particles", preset_options{.stop = true, .id = kind});
        });
    }
}

// ---- instruments ----

void hero_hands::set_instrument(int id, room_item* item) {
    if (hero_.instrument_id) hero_.wardrobe.remove("instrument" + std::to_string(hero_.instrument_id));
    const engine::ref<room_item> old = std::exchange(hero_.instrument_obj, {});
    if (old && old->is_moveable) {
        const point feet = hero_.to_content({});
        const point place = old->parent()->to_local(feet);
        old->visible = true;
        old->x = place.x, old->y = place.y;
        old->on_instrument_remove(item_event());
        if (old) carry(*old, feet, {feet.x, feet.y + 15}, true);
    }
    if (id) hero_.wardrobe.add("instrument" + std::to_string(id));
    hero_.instrument_id = id;
    hero_.instrument_obj = item;
    hero_.update(0);
    hero_.last_wish_time = std::max(hero_.last_wish_time, engine::clock::game_ms() - 25000);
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
    item_event with_hero = event;
    with_hero.character = hero_.parent_obj.get();
    hero_.instrument_obj->on_instrument_remove(with_hero);
}
