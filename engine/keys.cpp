/*
 * Collects pressed keys until `deliver` offers them to the owners, the newest first; what nobody
 * takes becomes the global event "key". Releasing only detaches an entry from its owner, and the
 * next `deliver` sweeps it out.
 */
#include "engine/keys.hpp"

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "engine/device.hpp"
#include "engine/events.hpp"
#include "engine/guard.hpp"
#include "engine/step.hpp"

namespace engine::keys {

namespace {
struct ownership final : belonging {
    ownership(mortal& owner, std::function<bool(const key_event&)> handler)
        : belonging(owner), handler(std::move(handler)) {}
    using belonging::leave_owner;
    // Nothing to do: `owner()` is null by now, and that is what the loops here look at.
    void owner_left() override {}
    std::function<bool(const key_event&)> handler;
};

// From the oldest to the newest. Who has released the keys stays until the next delivery: its handler may be running.
std::vector<std::shared_ptr<ownership>>& owners() {
    static auto& list = *new std::vector<std::shared_ptr<ownership>>;
    return list;
}

std::vector<key_event>& pressed() {
    static std::vector<key_event> keys;
    return keys;
}

bool consumed(const key_event& key) {
    const auto asked = owners();  // a handler may change the list
    for (auto next = asked.rbegin(); next != asked.rend(); ++next) {
        bool taken = false;
        // The owner is looked up just before the call, as an earlier handler may have released it.
        // A handler that throws leaves `taken` false, and the key goes on to the next.
        if ((*next)->owner()) guarded("key", [&] { taken = (*next)->handler(key); });
        if (taken) return true;
    }
    return false;
}
}  // namespace

void own(mortal& owner, std::function<bool(const key_event&)> handler) {
    // An owner has one entry at most, and asking again brings it to the top.
    release(owner);
    owners().push_back(std::make_shared<ownership>(owner, std::move(handler)));
}

void release(mortal& owner) {
    for (auto& one : owners()) {
        if (one->owner() == &owner) one->leave_owner();
    }
}

bool owned_by_another(const mortal& object) {
    for (auto next = owners().rbegin(); next != owners().rend(); ++next) {
        if ((*next)->owner()) return (*next)->owner() != &object;
    }
    return false;
}

void press(key_event key) {
    if (key.key == "q" && device::simulator()) key.key = "back";
    pressed().push_back(std::move(key));
}

void deliver() {
    std::erase_if(owners(), [](auto& one) { return !one->owner(); });
    // Taken out first, so a key pressed by a handler waits for the next delivery.
    for (auto& key : std::exchange(pressed(), {})) {
        if (!consumed(key)) events::dispatch({"key", {{"key", key.key}, {"phase", key.down ? "down" : "up"}}});
    }
}

}  // namespace engine::keys
