#include "game/items/classroom/classroom.hpp"
#include "game/items/common/medal.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

// The medals of its shapes hang on the edges of the boards, in front of them all; taps go to the shapes.
void add_bookshelf_functions(room_item& shelf) {
    shelf.layer("medal")->touchable = false;
    for (const auto& child : shelf.layer("shapes")->children()) {
        auto* shape = dynamic_cast<room_item*>(child.get());
        auto* medal = shape ? shape->item<hung_medal>("medal") : nullptr;
        if (!medal) continue;
        medal->x += shape->x, medal->y += shape->y;
        shelf.layer("medal")->insert(*medal);
    }
}

}  // namespace classroom
