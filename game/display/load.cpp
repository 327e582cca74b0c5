/*
 * Gives the frame's display service the loader of the effects and a way to name objects.
 */
#include "game/display/load.hpp"

#include "game/display/game_object.hpp"
#include "game/display/shaders/preload_shaders.hpp"
#include "game/frame/services/display.hpp"

void display::load() {
    services::display.preload_shaders = preload_shaders::load;
    services::display.name_of = [](const engine::display_object& object) {
        auto* named = dynamic_cast<const game_object*>(&object);
        // The object's own name wins, then `idx`, then `id`; an unnamed object of another kind
        // yields its empty name.
        return !object.name.empty() || !named ? object.name : named->idx.empty() ? named->id : named->idx;
    };
}
