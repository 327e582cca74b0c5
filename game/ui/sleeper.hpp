// Somebody asleep in the place of a list that is empty: it says without a word that there is nothing to wait for.
#pragma once

#include "engine/display/picture.hpp"

class sleeper : public engine::image {
public:
    sleeper(std::string_view picture, engine::point middle);
    const char* kind() const override { return "sleeper"; }
};
