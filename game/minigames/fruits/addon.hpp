// Something that a fruit can wear: eyes, a mouth, a hand, a hat. It lies in its row, in the player's hand or on the
// fruit, where eyes look about and a hand waves once.
#pragma once

#include "game/display/game_object.hpp"
#include "game/minigames/fruits/definitions.hpp"

namespace fruits {

class addon : public game_object {               // its origin is its picture's middle
public:
    enum class place { row, hand, air, fruit };

    addon(int set, int number);

    const int set, number;
    place lies = place::row;
    float width() const { return picture_->w; }
    float height() const { return picture_->h; }
    engine::point held_by() const;               // what has to touch the fruit, from the origin

    void pick_up();                              // grows a little, and keeps still
    void let_go(engine::point to, std::function<void()> landed);  // in its parent's coordinates
    void come_alive();                           // on the fruit
    const char* kind() const override { return "addon"; }

private:
    void wave(std::size_t step = 0);

    const bool is_hand_;
    engine::ref<engine::picture> picture_;
};

}  // namespace fruits
