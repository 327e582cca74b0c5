// The game's global events: synchronous broadcasts by name, heard by every listener in the order of joining.
// A listener belongs to an object and ends with it; joining and leaving during a broadcast is safe.
#pragma once

#include <any>
#include <functional>
#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

#include "engine/life.hpp"

namespace engine {

using json = nlohmann::json;

struct event {
    std::string name;
    json fields = json::object();
    std::any object = {};  // what can't be written down: a ref to an object, a callback
};

namespace events {
// One listener for each owner and name: a second call replaces the first.
void listen(mortal& owner, std::string_view name, std::function<void(const event&)> listener);
void forget(mortal& owner, std::string_view name);
void dispatch(const event& what);

// The steps of the loop and the system's messages have lists of their own, without names to look up.
enum class moment {
    motion,         // of the engine's own objects, as sprites and scroll views; right after the transitions
    exit_frame,     // after timers and transitions
    enter_frame,    // the per-frame event
    late_update,    // after it, before drawing
};
void each_frame(mortal& owner, moment when, std::function<void()> listener);
void stop_each_frame(mortal& owner, moment when);
}  // namespace events

// System events go through the same bus:
//   "system"  {type: "applicationStart" | "applicationSuspend" | "applicationResume" | "applicationExit"}
//   "key"     {key: "back", phase: "down" | "up"}; see engine/keys.hpp for who may consume it
//   "resize"  {}

}  // namespace engine
