// A white tile with a letter or a number on it.
#pragma once

#include <string>

#include "engine/geometry.hpp"

namespace engine {
class group;
}

void add_tile(engine::group& to, const std::string& written, engine::colour in);
