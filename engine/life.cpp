/*
 * Links belongings to their owner and delays the freeing of buried objects until
 * `empty_graveyard`.
 */
#include "engine/life.hpp"

#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {

namespace {
std::vector<std::unique_ptr<mortal>>& graveyard() {
    static auto& objects = *new std::vector<std::unique_ptr<mortal>>;  // outlives every other static object
    return objects;
}
}  // namespace

// Goes in at the head, so the newest belonging ends first.
belonging::belonging(mortal& owner) : owner_(&owner), next_(owner.belongings_) {
    if (next_) next_->previous_ = this;
    owner.belongings_ = this;
}

void belonging::leave_owner() {
    if (!owner_) return;
    (previous_ ? previous_->next_ : owner_->belongings_) = next_;
    if (next_) next_->previous_ = previous_;
    owner_ = nullptr;
    previous_ = next_ = nullptr;
}

// Refs read empty before the first `owner_left` runs. The head is fetched anew each time, as that
// call may change the list; a second call finds it empty.
void mortal::end_life() {
    *life_ = false;
    while (belonging* last = belongings_) {
        last->leave_owner();
        last->owner_left();
    }
}

void bury(std::unique_ptr<mortal> object) {
    object->end_life();
    graveyard().push_back(std::move(object));
}

void empty_graveyard() {
    while (!graveyard().empty()) {  // a destructor may bury more
        // Swapped out before they are destroyed, so that `bury` never adds to the vector being
        // cleared.
        auto objects = std::exchange(graveyard(), {});
    }
}

void report_use_after_life() { throw std::logic_error("an object was used after it had left the game"); }

}  // namespace engine
