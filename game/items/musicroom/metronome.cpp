/*
 * Turns the metronome on and off, remembers that in the room, and keeps its pointer on the beat of
 * the band. A tap and the restored state both go through turn, which tells the music player and
 * then starts the pointer.
 */
#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

namespace {

constexpr float swing = 25;                    // degrees to either side

void turn(room_item& metronome, bool on) {
    metronome.is_on = on;
    // Writes only a real change, so restoring the saved state saves nothing.
    if (metronome.saved_param("is_on", false) != on) metronome.save_param("is_on", on);
    auto* player = music_player::in(*metronome.room_ref);
    if (!player) return;
    player->play(nullptr, instrument::metronome, on, metronome);

    // It ticks on the beat, where the pointer turns back.
    engine::display_object& pointer = metronome.part("pointer");
    // The first transition only brings the pointer to -25 by a beat; from there each sway goes to
    // 25 and back.
    auto go_on = [player, &metronome, &pointer] { player->sway(metronome, "play", pointer, {.rotation = swing}); };
    metronome.create_transition("play", pointer,
                                {.rotation = on ? -swing : 0,
                                 .time = on ? player->until_beat() : 500,
                                 .on_complete = on ? while_alive(*player, pointer, go_on) : std::function<void()>()});
}

}  // namespace

void add_metronome_functions(room_item& metronome) {
    metronome.turn = [&metronome](bool on) { turn(metronome, on); };
    metronome.on_tap = [&metronome] { metronome.turn(!metronome.is_on); };
    metronome.turn(metronome.saved_param("is_on", false));
}

}  // namespace musicroom
