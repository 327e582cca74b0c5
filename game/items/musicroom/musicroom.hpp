// The things of the music room that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

namespace musicroom {

// The band
void add_bass_functions(room_item& bass);
void add_chair_music_functions(room_item& chair);         // who sits down stops playing
void add_drums_functions(room_item& drums);
void add_harp_functions(room_item& harp);
void add_instrument_functions(room_item& instrument);     // any that heroes hold in their hands
void add_metronome_functions(room_item& metronome);
void add_music_player_functions(room_item& player);       // leads the band
void add_piano_functions(room_item& piano);
void add_stage_stand_functions(room_item& stand);         // the microphone

// The show
void add_confetti_box_functions(room_item& box);
void add_curtain_middle_functions(room_item& curtain);
void add_curtain_rope_functions(room_item& rope);
void add_curtain_side_functions(room_item& curtain);
void add_disco_ball_functions(room_item& ball);
void add_disco_effect_functions(room_item& effect);       // the ball's light on everything
void add_floor_lights_functions(room_item& lights);
void add_fog_machine_functions(room_item& machine);
void add_spotlight_functions(room_item& lamp);
void add_stage_lights_functions(room_item& lights);

// Around it
void add_brush_functions(room_item& brush);
void add_case_functions(room_item& box);                  // of an instrument
void add_mirror_functions(room_item& mirror);
void add_paper_stand_functions(room_item& stand);         // for notes
void add_parfume_functions(room_item& bottle);
void add_powder_brush_functions(room_item& brush);
void add_powder_functions(room_item& powder);

}  // namespace musicroom
