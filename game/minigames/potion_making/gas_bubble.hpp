// The steamer's bubble: it grows in the globe, is pulled out through the narrow neck and carried to the pot. It follows
// the finger softly, and floats over the neck when it is let go outside.
#pragma once

#include "game/minigames/potion_making/device.hpp"

namespace potion_making {

class gas_bubble : public game_object {
public:
    gas_bubble(lab_table& table, const ingredient_look& look, engine::group& outside);

    bool grow(int taps);                     // false: it is as big as it can be
    void come_loose();
    engine::callback<void()> taken;          // by the pot

    const char* kind() const override { return "gas_bubble"; }

private:
    enum class place { globe, neck, outside };

    void woble(bool on);
    bool on_touch(const engine::touch_event& e);
    void pull_to(engine::point finger);
    void step();
    void squeeze();
    void leave_neck();
    void let_go(engine::point finger);
    void go_into_pot();

    lab_table& table_;
    engine::group& outside_;
    engine::ref<engine::picture> picture_;
    place place_ = place::globe;
    engine::point start_, finger_, target_;
    engine::play_id pickup_sound_;
};

}  // namespace potion_making
