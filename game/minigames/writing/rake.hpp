// The rake falls onto the desk once there is something to smooth. In the hand it turns, so that its teeth lead.
#pragma once

#include "game/minigames/common/draggable.hpp"

namespace writing {

class rake : public draggable {
public:
    rake(engine::point place, float above);      // where it will lie; from where it falls

    engine::callback<void(bool begins)> rakes;   // with its teeth, as long as it is held
    engine::point teeth() const;                 // on the screen
    void fall();                                 // once
    const char* kind() const override { return "rake"; }

private:
    bool can_be_taken() const override { return is_usable_; }
    void picked_up() override;
    void carried(const engine::touch_event&) override;
    void let_go(const engine::touch_event&) override;

    const engine::point place_;
    bool falls_ = false, is_usable_ = false, is_raking_ = false;
    engine::play_id sound_;
};

}  // namespace writing
