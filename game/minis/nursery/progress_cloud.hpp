// The cloud that fills while a pet grows up: a quarter with each wish that comes true. Full, it stays as the pet's
// last wish and shows the map of its world.
#pragma once

#include "game/display/game_object.hpp"

namespace nursery {

class progress_cloud : public game_object {
public:
    explicit progress_cloud(int place);    // its sparkles are its own
    // Quarters. When it is full, `full` runs, else it disappears by itself.
    void fill(int before, int after, std::function<void()> full);

    const char* kind() const override { return "progress_cloud"; }

private:
    void pour(int before, int after, std::function<void()> full);
    void vanish();

    const int place_;
    engine::ref<engine::group> filling_;
    engine::ref<engine::display_object> colour_;
};

}  // namespace nursery
