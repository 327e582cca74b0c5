// All letters, capital and small, on paper cards that hang from a wire: to be copied. They swing when the row is
// pushed.
#pragma once

#include "game/minigames/common/carousel.hpp"

namespace writing {

class letter_row : public carousel {
public:
    letter_row();
    const char* kind() const override { return "letter_row"; }

private:
    void add_card(char letter, engine::colour in);
    void let_go(float speed) override;
    void laid_out() override;
    void swing_out();

    std::vector<engine::ref<engine::group>> papers_;
    float turn_ = 30, was_at_ = 0;               // degrees of all papers; where the row was
};

}  // namespace writing
