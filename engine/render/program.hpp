// The programs of the graphics card, made when first needed: one for each kernel and each number of covers.
#pragma once

#include <span>

#include "engine/render/batch.hpp"

namespace engine {

// Prepares the next draw call: program, pictures and values. `covers` from the innermost outwards.
void use_program(const surface& target, texture& page, const kernel_use* kernel, std::span<const cover* const> covers);

}  // namespace engine
