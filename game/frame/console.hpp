// Lines of text above everything else on the screen, the newest at the bottom. Debug builds print their errors here.
#pragma once

#include <optional>
#include <string_view>

#include "engine/geometry.hpp"

namespace console {

// What is given stays for later starts.
struct start_params {
    std::optional<float> height = {};  // points from the bottom of the screen; at first all of it
    std::optional<float> font_size = {};
    std::optional<engine::colour> font_color = {};
};

void start(const start_params& params = {});  // empties it
void stop();
void print(std::string_view line, std::optional<engine::colour> colour = {});  // nothing while stopped

}  // namespace console
