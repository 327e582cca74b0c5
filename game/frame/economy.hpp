// How play pays, and how the player pays: with coins, or by watching a video.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/life.hpp"

namespace economy {

// A fraction of a coin, for play. Whole ones are paid, the rest stays in the save as the progress of the next.
void earn(double progress, bool in_minigame = false);
float progress();

// Takes the coins and does what they pay for, in one write, and logs the spending. False: there are too few, and the
// player is told so; `told` runs when he has closed that notice, or the shop that it led him to.
bool buy(std::string_view account, int price, std::string_view item, const std::function<void()>& gain,
         const std::function<void()>& told = {});

// Shows a rewarded video. False: there is none, and the player is told so. `reward` runs once it was watched to its
// end, `failed` when it ended before. Only who asked last is paid; a video that he forgets still runs, but earns nothing.
bool watch_video(engine::mortal& owner, const std::string& video, std::function<void()> reward,
                 std::function<void()> failed = {});
void forget_video(const engine::mortal& owner);

void after_shop(engine::mortal& owner, std::function<void()> then);  // each time when the player comes back from it

// To analytics. The account is what was spent, "coins" or "video"; fish, heroes, rooms and the broom have their own.
void log_spending(std::string_view account, int amount, std::string_view item);

}  // namespace economy
