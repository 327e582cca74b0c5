#pragma once

namespace particles {

void load();  // the effects are there for the folders before this one, and the engine runs

}  // namespace particles
