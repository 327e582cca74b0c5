/*
 * Fills the table of installers for "musicroom", which ties names to the functions that set up the
 * room's items. It only stores the functions; none of them runs here.
 */
#include "game/items/common/common.hpp"
#include "game/items/load.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/installers.hpp"

// Stands outside the namespace musicroom, so the using directive is what lets the table name the
// room's functions without a prefix. Functions that musicroom.hpp doesn't declare, such as
// add_paper_functions, have to come from the other headers.
void items::load_musicroom() {
    using namespace musicroom;
    // The keys are plain strings, and the compiler doesn't compare them with the functions beside
    // them: "add_notes_functions" leads to add_paper_functions. Who renames a function must
    // therefore keep its key, or change it wherever it is used.
    installers("musicroom") = {
        {"add_bass_functions", add_bass_functions},
        {"add_brush_functions", add_brush_functions},
        {"add_case_functions", add_case_functions},
        {"add_chair_music_functions", add_chair_music_functions},
        {"add_confetti_box_functions", add_confetti_box_functions},
        {"add_curtain_middle_functions", add_curtain_middle_functions},
        {"add_curtain_rope_functions", add_curtain_rope_functions},
        {"add_curtain_side_functions", add_curtain_side_functions},
        {"add_disco_ball_functions", add_disco_ball_functions},
        {"add_disco_effect_functions", add_disco_effect_functions},
        {"add_drums_functions", add_drums_functions},
        {"add_floor_lights_functions", add_floor_lights_functions},
        {"add_flower_decoration_functions", add_flower_decoration_functions},
        {"add_fog_machine_functions", add_fog_machine_functions},
        {"add_harp_functions", add_harp_functions},
        {"add_instrument_functions", add_instrument_functions},
        {"add_metronome_functions", add_metronome_functions},
        {"add_mirror_functions", add_mirror_functions},
        {"add_music_player_functions", add_music_player_functions},
        {"add_notes_functions", add_paper_functions},
        {"add_paper_stand_functions", add_paper_stand_functions},
        {"add_parfume_functions", add_parfume_functions},
        {"add_piano_functions", add_piano_functions},
        {"add_powder_brush_functions", add_powder_brush_functions},
        {"add_powder_functions", add_powder_functions},
        {"add_spotlight_functions", add_spotlight_functions},
        {"add_stage_lights_functions", add_stage_lights_functions},
        {"add_stage_stand_functions", add_stage_stand_functions},
    };
}
