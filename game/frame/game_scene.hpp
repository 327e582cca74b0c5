// The base of every scene of the game: a root object, and answers to the back key and to the device's messages.
#pragma once

#include <string_view>

#include "engine/scenes.hpp"

class game_object;

class game_scene : public engine::scene {
public:
    engine::ref<game_object> game;                   // the root, in `view`

    virtual bool onBackButtonPressed() { return false; }        // false: it has no answer of its own
    virtual bool hides_ui() const { return false; }             // the rooms' buttons stay away while it is shown
    virtual void onApplicationEvent(std::string_view /*kind*/) {}  // "suspend", "resume"
};
