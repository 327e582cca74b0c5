// The closet with the player's ingredients. What he has won or bought since his last visit shines.
#pragma once

#include "game/items/chemistryroom/stock_slot.hpp"
#include "game/rooms/room_item.hpp"

namespace chemistryroom {

class ingredients_closet : public engine::mortal {
public:
    explicit ingredients_closet(room_item& closet);
    stock_slot& slot(int ingredient) const { return *slots_.at(ingredient); }

private:
    void add_slot(int ingredient, engine::point at);
    void touched(const item_event& event);
    void show_news();

    room_item& closet_;
    std::map<int, stock_slot*> slots_;     // by ingredient
};

}  // namespace chemistryroom
