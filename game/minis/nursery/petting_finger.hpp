// A finger on an incubator: it pats the pet, rubs cream and shampoo off, wakes it, hatches a ripe egg, or scrolls
// the room.
#pragma once

#include <optional>

#include "engine/touch.hpp"

namespace nursery {

class incubator;

class petting_finger {
public:
    explicit petting_finger(incubator& place) : place_(place) {}

    bool touch(const engine::touch_event& event);
    void let_go();                         // of the touch; what the pet does goes on

private:
    void move(const engine::touch_event& event);
    void stop();
    void tap(const engine::touch_event& event);
    void refuse();
    bool has_stroked() const;

    incubator& place_;
    std::optional<double> strokes_since_;  // ms
};

}  // namespace nursery
