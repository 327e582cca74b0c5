/*
 * Keeps a skin's entries sorted by slot and then by name, with one entry for each pair. `place_of`
 * finds where a pair is or belongs by halving the sorted list; `find` and `set` build on it, and
 * `add` goes through `set`, so merging keeps the order.
 */
#include "skeleton/skin.hpp"

#include <algorithm>
#include <tuple>

namespace skeletal {

namespace {

template <class Entries>
auto place_of(Entries& entries, int slot, std::string_view name) {
    auto before = [](const skin::entry& e, const auto& key) {
        return std::tuple(e.slot, std::string_view(e.name)) < key;
    };
    return std::lower_bound(entries.begin(), entries.end(), std::tuple(slot, name), before);
}

void include(std::vector<int>& all, const std::vector<int>& more) {
    for (int one : more)
        if (std::find(all.begin(), all.end(), one) == all.end()) all.push_back(one);
}

}  // namespace

// Null means that there is no entry. The pointer leads into the list, so it holds only until
// entries are added or removed.
const std::shared_ptr<const attachment>* skin::find(int slot, std::string_view name) const {
    auto found = place_of(entries_, slot, name);
    return found != entries_.end() && found->slot == slot && found->name == name ? &found->attachment : nullptr;
}

void skin::set(int slot, std::string_view name, std::shared_ptr<const skeletal::attachment> attachment) {
    auto place = place_of(entries_, slot, name);
    // Inserting in front of the first entry that isn't smaller keeps the list sorted for the next
    // search.
    if (place == entries_.end() || place->slot != slot || place->name != name)
        place = entries_.insert(place, {slot, std::string(name), {}});
    place->attachment = std::move(attachment);
}

void skin::add(const skin& other) {
    include(bones, other.bones);
    include(constraints, other.constraints);
    for (const entry& e : other.entries_) set(e.slot, e.name, e.attachment);
}

void skin::remove(const skin& other) {
    std::erase_if(entries_, [&](const entry& e) { return other.find(e.slot, e.name) != nullptr; });
}

void skin::remove(int slot, std::string_view name) {
    std::erase_if(entries_, [&](const entry& e) { return e.slot == slot && e.name == name; });
}

void skin::clear() {
    entries_.clear(), bones.clear(), constraints.clear();
}

}  // namespace skeletal
