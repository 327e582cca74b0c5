/*
 * Moves an empty group from one point to the other and lets a particle preset follow it for the
 * same time.
 */
#include "game/ui/sparkle_trail.hpp"

#include "game/frame/services/particles.hpp"


namespace {
constexpr auto trail = "coins_progress_follow_particles";
}

sparkle_trail::sparkle_trail(const sparkle_trail_params& params) {
    auto& edge = add<engine::group>();
    edge.x = params.from.x, edge.y = params.from.y;
    create_transition("edge", edge, {.x = params.to.x, .y = params.to.y, .time = params.time});
    services::lib_particles.preset(trail, services::preset_options{
        .play = true, .rotation = params.rotation, .group = *this, .target = edge, .name = params.name,
        .emission_rate = params.rate, .emission_radius = params.radius, .duration = params.time});
    // The preset is ended by its name, which is copied because params may be gone by then.
    on_destroy = [name = params.name] {
        services::lib_particles.preset(trail, services::preset_options{.destroy = true, .name = name});
    };
}
