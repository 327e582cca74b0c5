// Eggs for sale in the pets' world. The player can have those of the pets that he has raised and of the next three in
// the sequence; one that he has paid for lies in a free incubator at once.
#pragma once

#include <string_view>

#include "engine/life.hpp"

namespace egg_offer {

bool is_available(int mini_id);
void show(engine::mortal& owner, int mini_id, std::string_view location);  // `location`: for analytics
void show_locked(int mini_id);

}  // namespace egg_offer
