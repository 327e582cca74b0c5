// A finger on an incubator: it pats the pet, rubs cream and shampoo off, wakes it, hatches a ripe egg, or scrolls
// the room.
#pragma once

#include "engine/touch.hpp"

namespace nursery {

class incubator;

class petting_finger {
public:
    explicit petting_finger(incubator& place) : place_(place) {}

    bool touch(const engine::touch_event& event);
    void stop();                           // the finger leaves the pet alone

private:
    void move(const engine::touch_event& event);
    void rub();
    void tap();
    void refuse();

    incubator& place_;
    bool holds_ = false;
};

}  // namespace nursery
