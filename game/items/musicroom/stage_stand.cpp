#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"

namespace musicroom {

void add_stage_stand_functions(room_item& stand) { add_stage_piece(stand, instrument::microphone); }

}  // namespace musicroom
