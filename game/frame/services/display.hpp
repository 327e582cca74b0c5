// What the frame calls in game/display.
#pragma once

#include <string>

#include "engine/display/display_object.hpp"
#include "game/frame/hook.hpp"

namespace services {

struct display_service {
    hook<void()> preload_shaders;                    // registers the game's filter effects
    hook<std::string(const engine::display_object&)> name_of;  // what a game object is called, for the error report
};
inline display_service display;

}  // namespace services
