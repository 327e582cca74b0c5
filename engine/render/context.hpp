// An OpenGL ES 3 context without any window: the game draws as usual, into textures.
// Made once and kept to the end of the program.
#pragma once

namespace engine {

void make_context();  // throws when the machine has no OpenGL ES 3

}  // namespace engine
