// What developers and testers give themselves, so that they needn't play for it.
#pragma once

namespace cheats {

void give_potions();                     // 99 of each
void end_rents();                        // all, in five seconds
void toggle_christmas();
bool shorten_packet_time();              // the album's free packets: half a minute, or as before. True: it is short now

// The nursery's three places. What lies in them is seen at once.
void add_random_minis();                 // eggs, in place of what is there
void hatch_minis();
void finish_all_mini_needs();
void delete_current_minis();

}  // namespace cheats
