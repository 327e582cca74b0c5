/*
 * Opens and closes the piano's lid by touch and lets notes rise while a hero plays with the lid
 * open. Lid and player change independently, so both paths store their part of the state and then
 * call check_particles, which looks at the two together.
 */
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/items/common/doors.hpp"
#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

namespace {

constexpr auto notes = "piano_particles";

struct piano {
    bool plays = false;
    engine::play_id sound;
};

void check_particles(room_item& item, const piano& state) {
    if (item.is_opened == true && state.plays) play_effect(notes, item, {-33, -55});
    else services::lib_particles.preset(notes, services::preset_options{.stop = true});
}

// is_opened is set first because check_particles reads it at the end. The two touch parts take
// turns, so just one of them can be hit.
void open(room_item& item, piano& state, bool on, bool silent) {
    item.is_opened = on;
    turn_door(item, {}, on, silent);
    item.part("touch_opened").touchable = on;
    item.part("touch_closed").touchable = !on;
    if (!silent) sounds::stop_play_sound(state.sound, on ? "piano_open_lid" : "piano_close_lid");
    check_particles(item, state);
}

}  // namespace

void add_piano_functions(room_item& item) {
    auto& state = item.own<piano>();
    item.open = [&item, &state](bool on, bool silent) { open(item, state, on, silent); };
    item.on_touch = [&item](const item_event& event) {
        if (!event.ended()) return;
        item.open(item.is_opened != true);
        item.report();
    };
    add_stage_piece(item, instrument::piano, [&item, &state](bool on) {
        state.plays = on;
        check_particles(item, state);
    });
    item.post_create_next_frame = [] { game_rewards::piano.pay(); };
    // The effect is kept under a name and not by the item, so it is ended by hand.
    item.on_destroy = [] { end_effect(notes); };
    // Brings lid, touch parts and notes to the closed state without a sound; item.open has to be
    // assigned by then.
    item.open(false, true);
}

}  // namespace musicroom
