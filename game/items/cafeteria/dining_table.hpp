// Where heroes eat, the table gets dirty: a mark on each side, darker with every meal, until somebody rubs it away.
#pragma once

#include "game/rooms/room_item.hpp"

namespace cafeteria {

class dining_table : public engine::mortal {
public:
    explicit dining_table(room_item& item);

    void soil(bool left);
    bool rub(engine::point at);            // a content point; false: there is no dirt

private:
    struct mark {
        engine::display_object* picture;
        std::string motion;
        float level = 0;                   // the alpha that meals have brought it to
        bool fades = false;
    };
    void lay_out();
    void fade(mark& dirt);
    void rest(mark& dirt);

    room_item& item_;
    mark marks_[2];                        // the left one first
};

}  // namespace cafeteria
