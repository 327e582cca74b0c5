// Reads pictures that stand close to the screen in the background, and puts them on pages one after another, so that
// scrolling through a room never waits for a large one.
#pragma once

#include <future>
#include <set>
#include <utility>
#include <vector>

#include "engine/render/stored_picture.hpp"

namespace engine {

class forerunner {
public:
    void expect(stored_picture& picture) { expected_.insert(&picture); }
    void go_on();    // after each drawing
    void forget();

private:
    using arrivals = std::vector<std::pair<stored_picture*, bitmap>>;
    static arrivals read(const std::vector<stored_picture*>& pictures, float sharpness);

    std::set<stored_picture*> expected_;  // since the last drawing
    std::future<arrivals> reading_;
    arrivals arrived_;
};

}  // namespace engine
