// What grows sways when it is touched: crowns, bushes, plants.
#pragma once

#include <functional>

class game_object;
namespace engine {
class group;
}

// Its lowest child, the leaves in the shade, follows less far. `shaken` runs at the widest swing back.
void sway(game_object& owner, engine::group& crown, std::function<void()> shaken = {});
