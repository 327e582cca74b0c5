// The songs of the piano, as "data/minigames/musicroom/piano.json" has them, and how its keys are counted.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace piano {

constexpr int white_keys = 12, black_keys = 7;   // from the left: 0 to 11, then 12 to 18

std::optional<int> find_key(const std::string& name);  // "w0" is the first white one, "b1" the first black one

struct note {
    double delay = 0;                        // ms until the next one
    std::vector<int> keys;                   // none: a rest
};
using song = std::vector<note>;              // its end is a rest

const std::vector<song>& songs();            // one for each button

}  // namespace piano
