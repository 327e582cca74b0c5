// The gift box beside the Christmas tree. Opened, it sends its twelve decorations round the tree, each to a place of
// its own, where they float until it is closed.
#pragma once

#include <vector>

#include "engine/geometry.hpp"
#include "engine/life.hpp"

class room_item;
namespace engine {
class display_object;
}

namespace hall {

class xmas_box : public engine::mortal {
public:
    explicit xmas_box(room_item& tree);

    void open(bool on);                             // nothing while they fly
    bool closed() const { return !open_ && !flying_; }
    bool opened() const { return open_ && !flying_; }  // they can be taken

private:
    struct decoration {
        engine::display_object& picture;
        float speed;                                // times the slowest pace
        float place;                                // angle on their path at which it floats
        float angle;                                // where it is now
        bool arrived = true, hiding = false;
    };

    void show(bool open);
    void fly();
    void fly_out(decoration& one, float step);
    void fly_back(decoration& one, float step);
    void arrive(decoration& one, float angle);
    void float_about(decoration& one);

    room_item& tree_;
    std::vector<decoration> decorations_;
    bool open_ = false, flying_ = false;
    double last_step_ = 0;                          // ms
};

}  // namespace hall
