/*
 * Playing is switched off before the chair takes the hero. Other items, heroes without an
 * instrument and rooms without a player are passed over.
 */
#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

// Who sits down rests from playing.
void add_chair_music_functions(room_item& chair) {
    chair.before_insert = [&chair](room_item& item) {
        hero_item* hero = item.as_hero();
        auto* player = music_player::in(*chair.room_ref);
        if (player && hero && hero->character.instrument_obj)
            player->play(hero, hero->character.instrument_id, false, *hero->character.instrument_obj);
    };
}

}  // namespace musicroom
