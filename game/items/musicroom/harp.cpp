/*
 * Squashes the harp's drawing on the beat while a hero plays it, and once when it is tapped with
 * nobody at it. The stage piece reports who begins and stops, bow turns that into a transition,
 * and the shared plays flag tells the edit and touch handlers whether a song is on.
 */
#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

namespace {

constexpr float bent = 0.95f;

struct harp_player {
    bool plays = false;
};

void bow(room_item& harp, bool on) {
    engine::display_object& swan = harp.part("harp");
    auto* player = music_player::in(*harp.room_ref);
    if (on && player) return player->sway(harp, "harp_bounce", swan, {.y_scale = bent});
    // Also taken when nobody leads the band. The way back lasts in proportion to the bend left:
    // 750 ms from 0.95, 375 ms from 0.975, none from 1.
    harp.create_transition("harp_bounce", swan, {.y_scale = 1, .time = 750 * (1 - swan.y_scale) / (1 - bent)});
}

}  // namespace

void add_harp_functions(room_item& harp) {
    auto& hero = harp.own<harp_player>();
    add_stage_piece(harp, instrument::harp, [&harp, &hero](bool on) { bow(harp, hero.plays = on); });
    // Leaves plays as it was, so the harp sways again when editing ends.
    harp.on_edit = [&harp, &hero](bool on) { if (hero.plays) bow(harp, !on); };
    harp.on_touch = [&harp, &hero](const item_event& event) {
        if (!event.ended() || hero.plays || harp.transitions["harp_jump"].running()) return;
        harp.create_transition("harp_jump", harp.part("harp"),
                               {.y_scale = bent, .time = 500, .shape = engine::easings::continuous_loop});
    };
}

}  // namespace musicroom
