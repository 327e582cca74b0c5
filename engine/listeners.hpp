// A list of callbacks in the order of joining, one for each owner; each ends with its owner.
// Joining and leaving while they are being called is safe: who joins waits for the next call, who leaves isn't called.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/guard.hpp"
#include "engine/life.hpp"

namespace engine {

template <class... A>
class listeners {
public:
    // A second listener of the same owner replaces the first.
    void join(mortal& owner, std::function<void(A...)> action) {
        leave(owner);
        entries_.push_back(std::make_unique<entry>(owner, *this, std::move(action)));
    }

    void leave(const mortal& owner) {
        for (auto& entry : entries_) {
            if (entry->owner() != &owner) continue;
            entry->leave();
            return tidy();
        }
    }

    void call(const char* doing, A... arguments) {
        ++running_;
        for (std::size_t i = 0, present = entries_.size(); i < present; ++i) {
            entry& next = *entries_[i];
            if (next.owner()) guarded(doing, [&] { next.action(arguments...); });
        }
        --running_;
        tidy();
    }

    bool empty() const { return entries_.empty(); }
    template <class Visit>
    void each_owner(Visit visit) const {
        for (auto& entry : entries_)
            if (entry->owner()) visit(*entry->owner());
    }

private:
    struct entry final : belonging {
        entry(mortal& owner, listeners& list, std::function<void(A...)> action)
            : belonging(owner), list(list), action(std::move(action)) {}
        void leave() { leave_owner(), list.someone_left_ = true; }
        void owner_left() override { list.someone_left_ = true, list.tidy(); }  // may delete this

        listeners& list;
        std::function<void(A...)> action;
    };

    // An entry may be running while it leaves; it is deleted when none is.
    void tidy() {
        if (running_ || !someone_left_) return;
        someone_left_ = false;
        std::vector<std::unique_ptr<entry>> gone;  // closures are deleted last: their destructors may come back here
        std::size_t kept = 0;
        for (auto& entry : entries_) {
            if (entry->owner()) std::swap(entries_[kept++], entry);
        }
        gone.assign(std::make_move_iterator(entries_.begin() + kept), std::make_move_iterator(entries_.end()));
        entries_.resize(kept);
    }

    std::vector<std::unique_ptr<entry>> entries_;
    int running_ = 0;
    bool someone_left_ = false;
};

}  // namespace engine
