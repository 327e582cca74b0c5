// What a small game has earned, a fraction of a coin, is paid by the thing that stands for it, once, when the player comes
// back from it. Until then it lies in the save, too: he may end the game before he sees the room again.
#pragma once

#include <string_view>

void keep_game_reward(std::string_view variable, double fraction);
void pay_game_reward(std::string_view variable);
