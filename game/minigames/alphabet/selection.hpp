// What is played with this time: four letters, and a row of toys of which exactly one belongs to each of them.
#pragma once

#include "game/minigames/alphabet/definitions.hpp"

namespace alphabet {

struct selection {
    std::vector<char> letters;               // of the compartments
    std::vector<const toy_def*> toys;        // from left to right
};

selection choose_toys(float room);           // points for the whole row

}  // namespace alphabet
