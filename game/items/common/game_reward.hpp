// What small games have earned, fractions of a coin, is paid by the thing that stands for them, once, when the player comes
// back. Until then it lies in the save, too, and adds up: he may play again, or end the game before he sees the room.
#pragma once

#include <string_view>

void add_game_reward(std::string_view variable, double fraction);
void pay_game_reward(std::string_view variable);
