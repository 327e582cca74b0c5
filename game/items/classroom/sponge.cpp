/*
 * Rubbing the sponge over the chalk board wipes it, with a cloud and a sound, and the stroke that
 * leaves nothing on the board earns a small sum.
 */
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/classroom/chalk_board.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace classroom {

namespace {

constexpr auto cloud = "sponge_particles";

void wipe(room_item& sponge) {
    auto* board = chalk_board::in(*sponge.room_ref);
    // No board, or no answer from it, means no cloud and no coins.
    const auto left = board ? board->stroke(sponge, -0.01f) : std::nullopt;
    if (!left) return;
    services::lib_particles.preset(cloud, services::preset_options{
        .play = true, .group = sponge.room_ref->layer("front2"), .target = sponge, .target_offset_y = -10});
    // Only a stroke that brings the rest down to zero gets past this.
    if (*left > 0) return;
    sounds::play_sound("classroom_get_goal");
    economy::earn(0.01);
}

}  // namespace

void add_sponge_functions(room_item& sponge) {
    auto& sound = sponge.own<engine::play_id>();
    const sound_names rubbing{sponge.properties.value("cleaning_sounds", std::vector<std::string>())};
    sponge.on_touch = [&sponge, &sound, rubbing](const item_event& event) {
        if (event.forced || event.no_anim) return;
        if (event.moved()) wipe(sponge), sounds::play_full_sound(sound, rubbing.any());
        show_touched(sponge, "sponge", event);
    };
    // The cloud is put into a layer of the room, not into the sponge, so it has to be ended
    // separately.
    sponge.on_destroy = [] { end_effect(cloud); };
}

}  // namespace classroom
