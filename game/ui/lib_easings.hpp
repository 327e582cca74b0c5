// The game's own curves beside the engine's: things that settle with one or two small hops, and wrappers that act while
// an object falls. Data files name a curve ("myOutBounceTwice", "out_quad"); `named` finds it.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/clock.hpp"
#include "engine/easing.hpp"

namespace lib_easings {

engine::easing named(std::string_view name);  // an unknown one moves evenly
bool known(std::string_view name);

float myOutElastic(float t, float d, float b, float c);          // settles slowly
float myOutBounceOnce(float t, float d, float b, float c);       // a hop of 2 % of the way
float myOutBounceTwice(float t, float d, float b, float c);      // 4.5 % and 1.5 %
float myOutBounceSandwich(float t, float d, float b, float c);   // 14 %, for what pops into its place
engine::easing myOutBounceOnceFixed(float hop = 1);              // points, whatever the way
engine::easing myOutBounceTwiceFixed(float hop = 1);             // the second hop is half as high

// Each keeps a state of its own: one easing for one transition.
engine::easing withCallback(std::function<void()> once, engine::easing base = {});  // where it first turns back
engine::easing withEnterFrame(std::function<void(float value)> each_value, engine::easing base = {});

// `on_landing` hears of each touch-down of a falling object (0, 1, …), and answers whether to go on listening.
engine::easing with_landings(std::function<bool(int landing)> on_landing, engine::easing base = {});

}  // namespace lib_easings
