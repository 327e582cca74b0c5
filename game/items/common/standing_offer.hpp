// A price button that stays on a thing as long as something is for sale there. It follows the player's choice between
// videos and coins, and is out of sight while the room is decorated.
#pragma once

#include "game/items/common/price_button.hpp"

class standing_offer : public engine::mortal {
public:
    standing_offer(room_item& item, engine::group& in, float y, int price, std::function<void()> sell);

    void stand(bool on);
    void pop_up();                         // stands again, after a while without
    void hint() const;                     // when the thing itself is touched

private:
    void build();
    void show() const;

    room_item& item_;
    engine::group& in_;
    const float y_;
    const int price_;
    const std::function<void()> sell_;
    bool standing_ = true, decorating_ = false;
};
