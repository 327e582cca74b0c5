// The three sums of one game and the numbers on its cards, drawn by chance so that every answer is a whole number above
// zero and on exactly one card. Where a level's numbers give fewer, there are fewer.
#pragma once

#include "game/minigames/mathematics/definitions.hpp"

namespace mathematics {

struct equation {
    int first = 0, second = 0, answer = 0;
};

std::vector<equation> make_equations(const operation& of, const level& at);

// All answers, in order, and then two other numbers.
std::vector<int> numbers_of_cards(const std::vector<equation>& asked, const operation& of, const level& at);

// The key of the level's numbers that are too few for a whole game; "": none.
std::string find_gap(const operation& of, const level& at);

}  // namespace mathematics
