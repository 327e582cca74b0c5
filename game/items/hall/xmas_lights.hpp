// The chain of lights on the Christmas tree: while it is on, its two glows take turns.
#pragma once

class room_item;

namespace hall {

class xmas_lights {
public:
    explicit xmas_lights(room_item& tree);

    void turn(bool on, bool at_once = false);
    bool on() const { return on_; }

private:
    room_item& tree_;
    bool on_ = false;
};

}  // namespace hall
