/*
 * Keeps the listeners and calls them: those of named events in a map from name to list, those of
 * the loop's steps in one list for each moment. `dispatch` and `call_each_frame` run through the
 * lists before they return.
 */
#include "engine/events.hpp"

#include <array>
#include <unordered_map>

#include "engine/event_listeners.hpp"
#include "engine/listeners.hpp"
#include "engine/names.hpp"
#include "engine/recorder.hpp"
#include "engine/step.hpp"

namespace engine::events {

namespace {
// Lets the map be searched by a `string_view` without making a string, together with
// `std::equal_to<>`.
struct text_hash : std::hash<std::string_view> {
    using is_transparent = void;
};
using listener_lists = std::unordered_map<std::string, listeners<const event&>, text_hash, std::equal_to<>>;

// Never destroyed, since objects may end after every static one.
listener_lists& by_name() {
    static auto& lists = *new listener_lists;
    return lists;
}

listeners<>& of(moment when) {
    // Indexed by the number of the `moment`, so another moment needs another place here.
    static auto& lists = *new std::array<listeners<>, 4>;
    return lists[static_cast<std::size_t>(when)];
}
}  // namespace

void listen(mortal& owner, std::string_view name, std::function<void(const event&)> listener) {
    by_name().try_emplace(std::string(name)).first->second.join(owner, std::move(listener));
}

void forget(mortal& owner, std::string_view name) {
    // The list stays in the map even when it is empty, so a `dispatch` that is running through it
    // keeps its footing.
    if (auto found = by_name().find(name); found != by_name().end()) found->second.leave(owner);
}

void dispatch(const event& what) {
    // Comes before the listeners, so that events they dispatch are recorded after this one; it is
    // recorded even if nobody listens.
    record("global", what.name, what.fields);
    if (auto found = by_name().find(what.name); found != by_name().end()) found->second.call("event", what);
}

void each_frame(mortal& owner, moment when, std::function<void()> listener) {
    of(when).join(owner, std::move(listener));
}
void stop_each_frame(mortal& owner, moment when) { of(when).leave(owner); }

void call_each_frame() {
    of(moment::motion).call("motion");
    of(moment::exit_frame).call("exit frame");
    of(moment::enter_frame).call("per-frame event");
    of(moment::late_update).call("late update");
}

json all_listeners() {
    json all = json::object();
    const auto add = [&all](const std::string& name, const auto& list) {
        list.each_owner([&](const mortal& owner) {
            // The first owner makes the entry, so events without listeners don't appear.
            all[name].push_back(type_name(typeid(owner)));
        });
    };
    for (const auto& [name, list] : by_name()) add(name, list);
    add("(motion)", of(moment::motion)), add("(exit frame)", of(moment::exit_frame));
    add("(enter frame)", of(moment::enter_frame)), add("(late update)", of(moment::late_update));
    return all;
}

}  // namespace engine::events
