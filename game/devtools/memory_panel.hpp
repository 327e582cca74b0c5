// A strip over the top of the screen with the memory in use and the rate at which pictures are drawn.
// For developers who look for what grows or stutters while they play.
#pragma once

#include <string>

#include "engine/display/display_object.hpp"

class memory_panel : public engine::group {
public:
    memory_panel();

    struct figures {
        std::string now, high, textures, textures_high;  // MB; the highest of the run
    };
    static figures measure();
};
