// Lets the finger carry something about on the lab's table. Wherever nobody takes it, it glides back to where it was.
#pragma once

#include <functional>
#include <string>

#include "game/display/game_object.hpp"

namespace potion_making {

class hints;

struct carrying {
    std::function<void()> picked_up;                   // may move it into another layer
    std::function<bool(bool released)> taken;          // asked after every move; true: it can't be carried any more
    std::function<void()> put_back = {};               // it has glided back
    std::string drop_sound;
};

void let_carry(game_object& object, hints& hint, carrying how);
void glide_back(game_object& object, engine::point to, std::function<void()> then);

}  // namespace potion_making
