#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"

void musicroom::add_stage_stand_functions(room_item& stand) { add_stage_piece(stand, instrument::microphone); }
