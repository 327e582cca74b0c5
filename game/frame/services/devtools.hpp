// What earlier folders call in game/devtools.
#pragma once

#include "game/frame/hook.hpp"

namespace services {

struct developer_service {
    hook<void()> cheat_menu;                         // built the first time, then brought to the front
    hook<bool(bool force, bool on)> load_simulated_ads;  // rewarded videos without any ad network; false: refused
};
inline developer_service devtools;

}  // namespace services
