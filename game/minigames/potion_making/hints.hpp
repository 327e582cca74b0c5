// What the player may touch next, step by step: when he doesn't find it for a while, the first open one bounces, and a
// hand shows what to do with it.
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
    bool is_held(const engine::touch_event& e);              // as the engine says; meanwhile no hint disturbs
    void let_go();                           // the rest of the touch does nothing
    void end();

    static void bounce(engine::display_object& item, bool small = true);
    void show_tap(const engine::display_object& on);         // also after the end

private:
    struct slot {
        // "type": of its bounce; "way": points from its middle; "to": where it belongs; "time": ms
        const engine::json& def;
        std::string step;
        bool can_hint = false;
        engine::ref<engine::display_object> item;
        void bounce() const { hints::bounce(*item, def.value("type", "small_bounce") == "small_bounce"); }
    };
    slot& find(std::string_view step);
    void show_way(const engine::display_object& of, const engine::json& def);
    void pause(bool flag);

    game_object& table_;
    std::vector<slot> slots_;                // in the order of the work
    bool is_paused_ = false;
};

}  // namespace potion_making
