// Which clothes hang on the rack, and in which order: first the one that is offered for a video, then what the player
// has rented, the latest first, then the gifts that he has won, then the shop's order.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/rooms/clothes.hpp"

namespace wardrobe {

class rack_list {
public:
    std::vector<int> pieces(const clothes& kind);        // their numbers

    int offered(const clothes& kind);                    // 0: none
    void renew_offer(const clothes& kind);
    void bought(const clothes& kind, int id);            // what was offered counts as rented at this moment

private:
    std::map<std::string_view, std::map<int, double>> stamps_;  // seconds since 1970, by kind and piece
};

}  // namespace wardrobe
