/*
 * Shows the bass on its stand unless a hero has taken it. While the room is edited it is visible
 * in either case, and afterwards the remembered state of the stand decides again.
 */
#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

namespace {

struct cradle {
    bool is_empty = false;                     // the hero holds the bass
};

}  // namespace

void add_bass_functions(room_item& bass) {
    engine::display_object& instrument = bass.part("bass");
    instrument.rotation = -6;
    instrument.set_scale(0.85f);
    instrument.x = -4, instrument.y = 5;
    auto& stand = bass.own<cradle>();
    add_stage_piece(bass, instrument::bass, [&instrument, &stand](bool on) {
        stand.is_empty = on;
        instrument.visible = !on;
    });
    bass.on_edit = [&instrument, &stand](bool on) { instrument.visible = on || !stand.is_empty; };
}

}  // namespace musicroom
