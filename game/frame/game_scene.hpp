// The base of every scene of the game: a root object, and answers to the back key and to the device's messages.
// What others must know of a scene before it is made is said where it is defined.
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

struct scene_traits {
    enum { screen, room, minigame } kind = screen;
    std::string_view music = {};                     // begins on the way there; the others choose theirs themselves
    bool keeps_suits = false;                        // heroes stay in their protective suits
};

namespace game_scenes {
void define(std::string_view name, scene_traits traits, std::function<std::unique_ptr<engine::scene>()> make);
const scene_traits& traits(std::string_view name);
inline bool is_room(std::string_view name) { return traits(name).kind == scene_traits::room; }
}  // namespace game_scenes
