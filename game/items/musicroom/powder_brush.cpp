/*
 * Lets a brush be dipped in the open powder and powder a hero's head. Each move first tests for
 * the powder, where it earns and raises dust, and only otherwise looks for a head to treat. The
 * other events of a touch end the treatment.
 */
#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/hero_grooming.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

namespace {

constexpr auto dust = "powder_particles";
constexpr float reach = 20;                    // of the powder, in points

struct powdering {
    engine::play_id sound;
    double last_dip = 0;                       // ms since launch
};

bool is_in_powder(const room_item& brush) {
    const room_item* powder = brush.room_ref->find("powder");
    if (!powder || powder->is_opened != true) return false;
    const engine::point there = powder->to_content({}), here = brush.to_content({});
    return std::hypot(there.x - here.x, there.y - here.y) < reach;
}

void raise_dust(room_item& brush, powdering& state, engine::point at) {
    services::lib_particles.preset(
        dust, services::preset_options{.play = true, .x = at.x, .y = at.y, .group = brush,
                                       .draw_parent = brush.room_ref->layer("effects")});
    sounds::play_full_sound(state.sound, "powder_brush_brushing_" + std::to_string(engine::random_int(1, 2)));
}

}  // namespace

void add_powder_brush_functions(room_item& brush) {
    auto& care = brush.own<hero_grooming>("powder");
    auto& state = brush.own<powdering>();
    brush.on_touch = [&brush, &care, &state](const item_event& event) {
        show_held(brush, event, "on", "off");
        if (!event.moved()) return care.end();
        if (is_in_powder(brush)) {
            const double now = engine::clock::game_ms();
            // Pays by the time since the last move in the powder, less one second: 2,000 ms give
            // 0.002, and from 6,000 ms on it stays at 0.01. Moves that follow each other quickly
            // get the least, 0.0001, as each one sets last_dip anew.
            economy::earn(std::clamp((now - std::exchange(state.last_dip, now) - 1000) / 500'000, 0.0001, 0.01));
            return raise_dust(brush, state, {0, -25});
        }
        const engine::point here = brush.to_content({});
        // The head is sought 10 to the left of and 10 above the brush's origin.
        hero_item* hero = brush.room_ref->heroes.point_in_character(here.x - 10, here.y - 10, "head");
        care.treat(hero);
        if (hero) raise_dust(brush, state, {-7, -12});
    };
    brush.on_destroy = [] { end_effect(dust); };
}

}  // namespace musicroom
