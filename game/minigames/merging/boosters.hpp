// The panel at the left edge: four boosters to be had for coins or a video, each with a clock while it lasts.
#pragma once

#include "game/minigames/merging/dish.hpp"

class image_button;

namespace merging {

class boosters : public game_object {
public:
    explicit boosters(dish& on);

    engine::callback<void(bool open)> offering;  // the game stands still meanwhile
    const char* kind() const override { return "boosters"; }

private:
    using booster = definitions::booster;
    void add_button(const booster& def);
    void press(const booster& def);
    void offer(const booster& def);
    void start(const booster& def);
    void end(const booster& def);
    void set_grey(std::string_view id, bool flag);

    dish& dish_;
    std::set<std::string, std::less<>> grey_;
};

}  // namespace merging
