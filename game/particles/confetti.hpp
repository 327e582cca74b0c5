// A burst of forty pieces of confetti, hearts, stars or snowflakes that fly sideways and sink: one mesh, which goes
// when its last piece has landed. The more bursts there are, the smaller is the next.
#pragma once

#include "game/display/lib_mesh.hpp"

namespace lib_particles {

struct confetti_options {
    float x = 0, y = 0;
    int direction = 1;                               // 1: to the right, -1: to the left
    std::vector<int> colors{1, 2, 3, 4};             // the first two fly to the right, the others to the left
    int kind = 1;                                    // confetti, heart, star, snowflake
};

mesh_object& confetti(const confetti_options& options);  // the caller puts it where it belongs
int active_confetti();

}  // namespace lib_particles
