// The Christmas season: switched on and off from afar, kept in the session, read by everybody in the settings' item packs.
#pragma once

namespace seasons {

void load();   // after the session; asks for the season of today
void apply();  // what the session says, to the settings

}  // namespace seasons
