// Does something for each item, on all cores. What goes wrong with one doesn't stop the others: all the problems are
// thrown together at the end, a line each.
#pragma once

#include <tbb/parallel_for_each.h>

#include <mutex>
#include <stdexcept>
#include <string>

namespace bake {

template <class Items, class Work>
void on_all_cores(Items&& items, Work work) {
    std::mutex lock;
    std::string problems;
    tbb::parallel_for_each(items.begin(), items.end(), [&](auto& item) {
        try {
            work(item);
        } catch (const std::exception& problem) {
            std::lock_guard hold(lock);
            problems += (problems.empty() ? "" : "\n") + std::string(problem.what());
        }
    });
    if (!problems.empty()) throw std::runtime_error(problems);
}

}  // namespace bake
