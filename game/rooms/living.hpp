// A list of objects that others own and may destroy at any time; it shows only those that live.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/life.hpp"

template <class T>
class living {
public:
    void add(T& object) { refs_.push_back(object); }
    void remove(const T& object) {
        auto found = std::ranges::find_if(refs_, [&](const auto& ref) { return ref == &object; });
        if (found != refs_.end()) refs_.erase(found);
    }
    void clear() { refs_.clear(); }

    // In the order of joining. The list may change while its members are visited.
    std::vector<T*> all() const {
        std::vector<T*> result;
        result.reserve(refs_.size());
        for (const auto& ref : refs_)
            if (T* object = ref.get()) result.push_back(object);
        return result;
    }
    bool contains(const T& object) const {
        return std::ranges::any_of(refs_, [&](const auto& ref) { return ref == &object; });
    }

private:
    std::vector<engine::ref<T>> refs_;
};
