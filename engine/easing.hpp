// Easings shape a transition: called with time gone by, start value, change and duration, they answer the value now.
// They are plain functions or closures; a closure with a state of its own serves one property only.
#pragma once

#include <functional>

namespace engine {

using easing = std::function<float(float t, float duration, float start, float change)>;

namespace easings {
float linear(float t, float d, float b, float c);
float in_sine(float t, float d, float b, float c);
float out_sine(float t, float d, float b, float c);
float in_out_sine(float t, float d, float b, float c);
float in_quad(float t, float d, float b, float c);
float out_quad(float t, float d, float b, float c);
float in_out_quad(float t, float d, float b, float c);
float in_cubic(float t, float d, float b, float c);
float out_cubic(float t, float d, float b, float c);
float in_out_cubic(float t, float d, float b, float c);
float in_quart(float t, float d, float b, float c);
float out_quart(float t, float d, float b, float c);
float in_expo(float t, float d, float b, float c);
float out_expo(float t, float d, float b, float c);
float in_out_expo(float t, float d, float b, float c);
float in_back(float t, float d, float b, float c);
float out_back(float t, float d, float b, float c);
float in_out_back(float t, float d, float b, float c);
float in_bounce(float t, float d, float b, float c);
float out_bounce(float t, float d, float b, float c);
float in_out_bounce(float t, float d, float b, float c);
float in_elastic(float t, float d, float b, float c);
float out_elastic(float t, float d, float b, float c);
float in_out_elastic(float t, float d, float b, float c);
float continuous_loop(float t, float d, float b, float c);  // there and back within the time
}  // namespace easings

}  // namespace engine
