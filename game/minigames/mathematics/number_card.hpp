// A card with a number, to be laid on the answer of a sum. It falls onto the board and, let go anywhere else, glides
// back to where it fell.
#pragma once

#include "game/minigames/common/draggable.hpp"
#include "game/minigames/mathematics/definitions.hpp"

namespace mathematics {

class number_card : public draggable {
public:
    number_card(int number, engine::colour in, const definitions::card_place& place);

    const int number;
    void fall(double delay, std::function<void()> landed);
    void glide_to(engine::point place);
    void glide_home();
    void pulse();                              // "take me!"
    void lock() { is_locked_ = true; }

    const char* kind() const override { return "number_card"; }

private:
    bool can_be_taken() const override { return has_landed_ && !is_locked_; }
    void picked_up() override;
    void glide(place to);

    bool has_landed_ = false, is_locked_ = false;
};

}  // namespace mathematics
