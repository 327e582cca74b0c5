// What grows or sways when it is watered: it hears of each drop that falls on it, and when the last one has fallen.
#pragma once

#include <functional>

namespace biologyroom {

struct watered {
    std::function<void(bool on)> water;
};

}  // namespace biologyroom
