// What the coin shop sells, by data/coin_shop.json. All of it is paid with a video: where there are none it has nothing, and
// nobody is sent there.
#pragma once

#include "engine/events.hpp"

namespace coin_packs {

engine::json on_sale();  // a list, maybe empty

}  // namespace coin_packs
