#include "game/items/common/pouring.hpp"

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace {

constexpr double tilt_time = 250, back_time = 150, fade_time = 100;  // ms

void show_tilted(room_item& item, float part, double time) {
    if (!item.item("tilt")) return;
    item.create_transition("item", item.part("item"), {.alpha = 1 - part, .time = time});
    item.create_transition("tilt", item.part("tilt"), {.alpha = part, .time = time});
}

void sound_on(room_item& item, const pouring& how) {
    const int one = engine::random_int(0, int(how.sounds.size()) - 1);
    item.sound_channel = sounds::play_sound(how.sounds[one], {.loops = -1});
}

void start_pouring(room_item& item, const pouring& how) {
    if (how.sounds_at_once) sound_on(item, how);
    show_tilted(item, 1, tilt_time);
    auto flow = [&item, how] {
        services::lib_particles.preset(
            how.effect, services::preset_options{.play = true, .group = *item.room_ref, .target = item,
                                                 .target_offset_x = how.spout.x, .target_offset_y = how.spout.y,
                                                 .id = how.id});
        if (!how.sounds_at_once) sound_on(item, how);
    };
    item.create_transition("rotate", *item.rotate_group,
                           {.rotation = how.tilt, .time = tilt_time, .on_complete = flow});
}

void stop_pouring(room_item& item, const pouring& how) {
    show_tilted(item, 0, back_time);
    item.create_transition("rotate", *item.rotate_group, {.rotation = item.p_r.value_or(0), .time = back_time});
    services::lib_particles.preset(how.effect, services::preset_options{.stop = true, .id = how.id});
    item.fade_sound(fade_time);
}

}  // namespace

void add_pouring(room_item& item, pouring how) {
    item.on_destroy = [effect = how.effect, id = how.id] { end_effect(effect, id); };
    item.on_touch = [&item, how = std::move(how)](const item_event& event) {
        if (event.began()) start_pouring(item, how);
        else if (event.ended()) stop_pouring(item, how);
    };
}
