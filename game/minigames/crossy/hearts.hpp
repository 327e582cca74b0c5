// The hero's three hearts. When he loses one, it is shown large and runs dry.
#pragma once

#include "game/display/game_object.hpp"

namespace crossy {

class hearts : public game_object {
public:
    explicit hearts(int count);
    void lose(int left);
    void refresh(int left);
    const char* kind() const override { return "hearts"; }

private:
    void add_big_heart();
};

}  // namespace crossy
