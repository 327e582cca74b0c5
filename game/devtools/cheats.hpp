// What developers and testers give themselves, so that they needn't play for it.
#pragma once

namespace cheats {

void give_potions();  // 99 of each

}  // namespace cheats
