// The clothes in a gift: how they come out of it one by one, and how they lie there afterwards.
#pragma once

#include "game/display/game_object.hpp"
#include "game/minis/world/world_data.hpp"

class gift_clothes : public game_object {
public:
    explicit gift_clothes(const gift_set& set);  // hidden in the gift

    void come_out(std::function<void()> all_out);
    void be_out();                         // at once
    void outline(double time);             // grows around each; ms
    const char* kind() const override { return "gift_clothes"; }

private:
    const gift_set& set_;
    std::vector<engine::ref<game_object>> pieces_;
    std::size_t arrived_ = 0;
};
