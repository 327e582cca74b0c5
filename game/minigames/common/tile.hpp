// A white tile with a letter or a number on it, in any colour: a contour in its darker tone keeps light ones readable.
#pragma once

#include <string>

#include "engine/display/display_object.hpp"

class tile : public engine::group {
public:
    tile(const std::string& written, engine::colour in);
};
