#include "game/items/cafeteria/cafeteria.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

// All food on it, also on what lies on it, but a sandwich as a whole.
static void gather_food(const engine::group& inside, std::vector<room_item*>& food) {
    for (const auto& child : inside.children()) {
        auto* item = dynamic_cast<room_item*>(child.get());
        if (!item) continue;
        if (item->is_food) food.push_back(item);
        else if (const engine::group* further = item->layer("inside")) gather_food(*further, food);
    }
}

// Who brings a plate to a mouth feeds all that lies on it.
void add_plate_functions(room_item& plate) {
    plate.on_touch = [&plate](const item_event& event) {
        std::vector<room_item*> food;
        gather_food(*plate.layer("inside"), food);
        const engine::point rim = plate.part("item").to_content({0, -plate.part("item").height() / 2});
        room_feeding& feeding = plate.room_ref->feeding;
        hero_item* eater = event.ended() ? feeding.who_waits() : nullptr;  // for all, though the first may fill his mouth
        for (room_item* piece : food) {
            item_event offer = event;
            offer.x = rim.x, offer.y = rim.y;
            offer.item = piece, offer.part = piece;
            offer.character = eater;
            piece->is_food_focus = true;
            feeding.food_touch(offer);
        }
    };
}

}  // namespace cafeteria
