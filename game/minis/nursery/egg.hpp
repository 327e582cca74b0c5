// The egg on the cushion of an incubator: it bobs and glows, the clock counts down, and when the time is up it
// rocks until somebody taps it.
#pragma once

#include "game/display/game_object.hpp"

namespace nursery {

class incubator;

class egg {
public:
    explicit egg(incubator& place) : place_(place) {}

    void lay();                            // builds it
    void hatch();                          // it is gone, and the lid with it
    void rock();                           // it is ripe
    void offer_speed_up();                 // a tap on it before its time
    void show(bool on);

private:
    void build_clock();
    void tick();
    void speed_up();

    incubator& place_;
    engine::ref<engine::group> clock_;
    engine::ref<engine::display_object> offer_;  // to hatch sooner
    std::int64_t left_ = -1;               // seconds that the clock shows
    bool rocks_ = false;
};

}  // namespace nursery
