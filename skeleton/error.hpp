// What stops the reading of a skeleton, a clip or an atlas: what is wrong, then the places that lead to it.
#pragma once

#include <stdexcept>
#include <string>

namespace skeletal {

struct error : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Runs one part of a reading; what goes wrong inside is told with its place, innermost first.
template <class F>
auto within(const std::string& place, F&& read) {
    try {
        return read();
    } catch (const std::exception& problem) {
        throw error(std::string(problem.what()) + ", in " + place);
    }
}

}  // namespace skeletal
