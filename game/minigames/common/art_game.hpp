// A game at the table of the art room: its backdrop, and in the left margin the way out above the buttons that undo and
// clear. Whoever derives from it says what these do.
#pragma once

#include "game/minigames/common/minigame.hpp"

class art_game : public minigame {
protected:
    explicit art_game(std::initializer_list<std::string_view> layer_names);  // from the back to the front

    struct tool_sounds {
        std::string undo, clear;
    };
    void add_tools(const tool_sounds& sounds);             // into the layer "front"
    void grayscale_group(std::string_view name, bool active);  // "undo_button", "clear_button"

    // Of a run of taps that led here the first one only brings the hand, which shows what to do. A stroke is no tap.
    bool leaves_mark(const engine::touch_event& e);

    virtual void save() = 0;                               // before the room is built
    virtual void undo() = 0;
    virtual void clear() = 0;

    static engine::point margin();                         // the left one: its middle, and the screen's upper edge
};
