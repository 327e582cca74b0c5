// A puff of smoke, glitter or colour: it grows where it is, drifts a little, and is gone in less than a second.
#pragma once

#include <functional>

#include "engine/display/picture.hpp"

struct puff_look {
    int smallest = 30, largest = 50;           // percent
    float drift = 10, alpha = 1;
};

void puff(engine::picture& picture, const puff_look& look, double delay, std::function<void()> gone);
