// Where heroes eat, the table gets dirty: a mark on each side, darker with every meal, until somebody rubs it away.
#pragma once

#include "game/items/common/rubbed_dirt.hpp"
#include "game/rooms/room_item.hpp"

namespace cafeteria {

class dining_table {
public:
    explicit dining_table(room_item& item);

    void soil(bool left);
    bool rub(engine::point at);            // a content point; false: there is no dirt

private:
    struct mark {
        engine::display_object& picture;
        rubbed_dirt dirt{picture, 750, 0.3f};
        engine::transition darkens = {};
    };
    void lay_out();

    mark marks_[2];                        // the left one first
};

}  // namespace cafeteria
