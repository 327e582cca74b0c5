// The buttons of the cheat menu.
#pragma once

#include "game/devtools/button_list.hpp"

const std::vector<list_button>& cheat_rows();
