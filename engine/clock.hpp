// Time and chance come from here and from nowhere else, so that tests and the driver can set them.
// The game clock advances by whole steps; the steady clock measures real effort; the calendar tells the date.
#pragma once

#include <cstdint>
#include <ctime>
#include <random>

namespace engine {

constexpr double step_ms = 1000.0 / 60.0;

namespace clock {
double game_ms();              // since launch, stands still while the game is suspended
double steady_ms();            // since launch, never stands still
std::int64_t calendar();       // seconds since 1970
std::tm local_time(std::int64_t seconds);
}  // namespace clock

// The one random source of the game.
std::mt19937& random_source();
int random_int(int low, int high);  // both ends included
float random_float(float low = 0, float high = 1);

}  // namespace engine
