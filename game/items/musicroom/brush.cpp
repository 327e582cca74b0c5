/*
 * Grooms whichever hero has their head under the tip of the brush while it is moved. Every touch
 * event reports to the grooming state, with null when no head is there or the brush isn't moving,
 * so a treatment doesn't go on after the brush has left. Hairs and sound come only with a hero.
 */
#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/hero_grooming.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

namespace {

constexpr auto hairs = "fur_particles";
constexpr engine::point tip{-13.5f, -3.5f};

void comb(room_item& brush, const hero_item& hero, engine::play_id& sound) {
    services::lib_particles.preset(
        hairs, services::preset_options{.play = true, .x = tip.x, .y = tip.y, .group = brush,
                                        .draw_parent = brush.room_ref->layer("effects"), .id = hero.hero_id});
    sounds::play_full_sound(sound, "brush_brushing_" + std::to_string(engine::random_int(1, 2)));
}

}  // namespace

void add_brush_functions(room_item& brush) {
    auto& care = brush.own<hero_grooming>("brush");
    auto& sound = brush.own<engine::play_id>();
    brush.on_touch = [&brush, &care, &sound](const item_event& event) {
        show_held(brush, event, "on", "off");
        // The tip is fixed in the brush's own coordinates and has to be converted before heroes
        // are looked up there.
        const engine::point at = brush.to_content(tip);
        hero_item* hero = event.moved() ? brush.room_ref->heroes.point_in_character(at.x, at.y, "head") : nullptr;
        care.treat(hero);
        if (hero) comb(brush, *hero, sound);
    };
    brush.on_destroy = [] { end_effect(hairs); };
}

}  // namespace musicroom
