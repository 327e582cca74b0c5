// The rack with the player's potions: two shelves that scroll, a place for each kind. A bottle that is pulled out or held
// for a moment comes along with the finger; until it is drunk it counts as the player's, and flies back when he lets go.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/items/chemistryroom/stock_slot.hpp"
#include "game/rooms/room_item.hpp"

namespace chemistryroom {

class potions_rack : public engine::mortal {
public:
    explicit potions_rack(room_item& rack);

    stock_slot* slot(int potion) const;    // null: there is none for it
    struct arrival {
        engine::point at;                  // where the place will be on the screen …
        double ms = 0;                     // … when the shelf has come to rest
        bool on_upper_shelf = true;
    };
    arrival scroll_to(const stock_slot& slot);  // to the middle; the other shelf shows what it has

private:
    struct shelf {
        engine::ref<engine::scroll_view> view;
        std::vector<stock_slot*> slots;

        const stock_slot* stocked(const std::string& latest) const;  // null: it is empty
        arrival scroll_to(const stock_slot& slot, const room_item& rack) const;
    };
    void add_shelf(const char* name, float y, std::span<const int> potions);
    void show_stock(const shelf& one) const;
    void show_news();

    room_item& rack_;
    std::map<int, stock_slot*> by_potion_;
    std::vector<shelf> shelves_;
};

}  // namespace chemistryroom
