/*
 * Starts and stops the cooking of a pan and fits its size to the sink. The insert and remove
 * events share one check, which works out whether the pan should cook and leaves the rest to cook,
 * where sound and smoke change together. The pan's sound_channel doubles as the record of whether
 * it is cooking now.
 */
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

namespace {

constexpr auto smoke_back = "pan_smoke_particles_back", smoke_front = "pan_smoke_particles_front";
constexpr float size_by_the_sink = 0.8f;

void cook(room_item& pan, bool on) {
    // Lets the events call this as often as they like: a pan that already cooks gets no second
    // loop or smoke.
    if (on == bool(pan.sound_channel)) return;
    if (on) {
        play_effect(smoke_back, *pan.layer("particles_back"), {0, -20});
        play_effect(smoke_front, *pan.layer("particles_front"), {0, -7});
        pan.hold_sound(sounds::play_sound("pan_cooking_loop", {.loops = -1}));
    } else {
        for (auto smoke : {smoke_back, smoke_front})
            services::lib_particles.preset(smoke, services::preset_options{.stop = true});
        // The channel is cleared at once and not after the fade, so the pan counts as quiet
        // straight away and can start again within those 100 ms.
        engine::audio::fade_out(std::exchange(pan.sound_channel, {}), 100);
    }
}

void set_size(room_item& pan, float size) {
    pan.create_transition("touch_inflate", pan, {.x_scale = size, .y_scale = size, .time = 150,
                                                 .shape = engine::easings::in_sine});
}

}  // namespace

// Sizzles and smokes while there is something in it, on the stove.
void add_pan_functions(room_item& pan) {
    auto check = [&pan] { cook(pan, pan.parent_idx == "stove" && !pan.is_empty()); };
    pan.after_insert = check;
    pan.after_insert_into = check;
    pan.after_remove = check;
    // Quiet while it is being edited; afterwards check decides anew from where the pan is.
    pan.on_edit = [&pan, check](bool on) { on ? cook(pan, false) : check(); };
    pan.before_insert_into = [&pan](room_item& holder) {
        // Put off by a timer that after_remove_from cancels, so a pan that leaves at once doesn't
        // shrink afterwards.
        if (holder.idx == "sink_bar") pan.create_timer("size", 0, [&pan] { set_size(pan, size_by_the_sink); });
    };
    pan.after_remove_from = [&pan] {
        pan.cancel_timer("size");
        set_size(pan, 1);
        cook(pan, false);
    };
    pan.cant_insert = [&pan] { return !pan.is_empty(); };
    pan.on_destroy = [] {
        end_effect(smoke_back);
        end_effect(smoke_front);
    };
}

}  // namespace cafeteria
