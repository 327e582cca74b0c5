#include "game/items/common/effects.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/hero_item.hpp"

namespace gym {

// Whoever jumps on it raises dust.
void add_playground_spot_functions(room_item& spot) {
    engine::events::listen(spot, "start_particles", [&spot](const engine::event& event) {
        const auto* who = std::any_cast<engine::ref<hero_item>>(&event.object);
        hero_item* hero = spot.get_character();
        if (hero && who && *who == hero && event.fields.at("which") == "dust")
            play_effect("training_dust_particles", spot, {hero->x, hero->y});
    });
    spot.on_destroy = [] { end_effect("training_dust_particles"); };
}

}  // namespace gym
