// The second device: turning its wheel presses the ingredient, drop by drop, into the flask beneath.
#pragma once

#include "game/minigames/potion_making/flask.hpp"

namespace potion_making {

class extractor : public device {
public:
    explicit extractor(lab_table& table);

private:
    void start() override;
    bool turn(const engine::touch_event& e);
    void press();
    void potion_drop_check();
    void finish();

    engine::ref<engine::display_object> wheel_;
    engine::ref<potion_making::flask> flask_;
    float progress_ = 0, next_drop_ = 0;     // 1 for each 30 degrees
    float angle_ = 0;                        // of the finger, seen from the wheel
    engine::play_id sound_;
};

}  // namespace potion_making
