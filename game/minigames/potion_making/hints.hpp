// What the player may touch next, step by step: when he doesn't find it for a while, the first open one bounces.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/display/game_object.hpp"

namespace potion_making {

class hints {
public:
    explicit hints(game_object& table);

    void show_by(std::string_view step, engine::display_object& item);   // it bounces for that step
    void open(std::string_view step);        // it bounces at once, too
    void close(std::string_view step);
    void next();                             // something has been done: the wait begins anew
    void pause(bool flag);                   // while something is held
    void end();

    static void bounce(engine::display_object& item);

private:
    struct slot {
        std::string step;
        bool can_hint = false;
        engine::ref<engine::display_object> item;
    };
    slot& find(std::string_view step);

    game_object& table_;
    std::vector<slot> slots_;                // in the order of the work
    bool is_paused_ = false;
};

}  // namespace potion_making
