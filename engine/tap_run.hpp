// A run of taps: small children tap on and on at one place, faster than they see what appears there. Each tap lies near
// those before and follows the last within a second.
#pragma once

#include "engine/display/display_object.hpp"

namespace engine::tap_run {

int number();                                  // of the present run, or the latest
bool goes_on();                                // the latest tap was a moment ago
double lasts_ms();                             // game time since it began

// What would slide something else under the finger waits for the end of the run. Another touch cancels it.
void when_over(mortal& owner, std::function<void()> then);

// The thing has appeared since, or something in front of it has gone: the run wasn't aimed at it.
bool began_before(const display_object& thing);
bool was_tapped(const display_object& thing);  // by an earlier tap of this run
void renew(display_object& thing);             // the player has changed it: the next tap of this run only shows it

// What touch.cpp tells of its fingers.
void put_down(point at);
void taken_by(const ref<display_object>& thing);
void lift(point at);
void end();

}  // namespace engine::tap_run
