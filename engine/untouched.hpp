// How long the stage has been left alone: who is only watched needn't be as loud as who is played with.
#pragma once

namespace engine::touch {
double untouched_ms();  // game time since a finger was last there, or since launch
}  // namespace engine::touch
