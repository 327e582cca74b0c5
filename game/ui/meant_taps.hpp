// Small children tap on and on at one place, faster than they see what appears there. What does something with a tap asks
// whether it counts, and hops when it doesn't, so that it is seen:
// - `was_there`: what he would regret, such as coins or a video spent, a drawing thrown away, another language, takes no
//   tap of a run that began before it could be seen; and a run pays only once (payment.hpp);
// - `was_aimed_at`: what comes by itself and leads out of the game takes no run of its first moment, either;
// - `is_meant`: whatever else leads on, or leaves a mark, follows the second tap of the run;
// - `looked_at`: what he has won lies there for that long before a tap leads on.
// All other play asks nothing.
#pragma once

#include "engine/display/display_object.hpp"

bool was_there(const engine::touch_event& e);
bool was_aimed_at(const engine::touch_event& e);
bool is_meant(const engine::touch_event& e);
constexpr double looked_at = 1500;       // ms that what was won lies there first

void hop(engine::display_object& thing, float by = 0.1f);
constexpr double hop_times[] = {80, 70, 60};  // ms
