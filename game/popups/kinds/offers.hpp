// Offers of one thing for a rewarded video or for coins. They grant nothing: the opener's callbacks do.
#pragma once

#include "game/popups/popup.hpp"

namespace offers {

bool continue_minigame(popup& made);  // for four seconds; nothing when the player could neither pay nor watch
bool for_some_time(popup& made);      // data: duration, in the unit that its text names
bool buy_mini(popup& made);           // data: mini_name
bool watch_video(popup& made);        // reward: coins
bool packet_video(popup& made);       // reward: hours

}  // namespace offers
