#include "game/frame/sounds.hpp"
#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/biologyroom/projector_screen.hpp"
#include "game/items/common/tap_or_flick.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace biologyroom {

using engine::point;

namespace {

constexpr double heroes_notice = 1000;         // ms
constexpr point head{5, -70};                  // of a hero

// The beam, from the projector's origin: narrow at the lens, as wide as the picture on the screen.
bool in_beam(point at) {
    if (at.y > -150 || at.y < -348) return false;
    const float opened = std::min((-150 - at.y) / 88, 1.0f);
    return std::abs(at.x) < 16 + 76.5f * opened;
}

// Who stands in the light plays with the shadows that he throws.
void tell(const room_item& projector, hero_item& hero) {
    if (in_beam(projector.to_local(hero.parent()->to_content({hero.x + head.x, hero.y + head.y}))))
        hero.character.set_animation_mode(projector.is_on ? "projector" : "default");
}

void turn(room_item& projector, bool on, double notice = heroes_notice) {
    projector.is_on = on;
    if (lesson* shown = lesson::in(*projector.room_ref)) shown->light(on);
    projector.part("projector_light").alpha = on ? 0.5f : 0;
    projector.part("projector_on").alpha = on ? 1 : 0;
    projector.create_timer("heroes", notice, [&projector] {
        for (hero_item* hero : projector.room_ref->heroes.character_objects.all())
            if (hero->is_on_screen) tell(projector, *hero);
    });
}

}  // namespace

void add_projector_functions(room_item& projector) {
    projector.turn = [&projector](bool on) { turn(projector, on); };
    engine::events::listen(projector, "hero_landed", [&projector](const engine::event& event) {
        if (room_item* hero = projector.room_ref->find(event.fields.value("hero", ""))) tell(projector, *hero->as_hero());
    });
    projector.post_create_next_frame = [&projector] { turn(projector, true, 0); };
    on_tap_or_flick(projector, [&projector] {
        for (auto look : {"projector_on", "projector_off"}) lib_popups::bounce(projector.part(look));
        sounds::play_sound(projector.is_on ? "projector_off" : "projector_on");
        turn(projector, !projector.is_on);
    });
}

}  // namespace biologyroom
