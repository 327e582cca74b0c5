/*
 * Reads the families once, at the first call of list(), and keeps them until the program ends.
 * find() searches that same list, so the pointers it returns stay valid.
 */
#include "game/minis/def_families.hpp"

#include <algorithm>

#include "engine/files.hpp"

namespace {

using def_animation::whole_range;
using engine::json;

std::optional<whole_range> range(const json& from, const char* key) {
    if (!from.contains(key)) return {};
    return whole_range{from[key].at(0), from[key].at(1)};
}

// Without a `next` a family follows itself; to keep the last pose, the data must give an empty
// one.
mini_family read(const std::string& name, const json& from) {
    return {.name = name,
            .clips = from.at("clips"),
            .next = from.value("next", name),
            .then = from.value("then", ""),
            .finally = from.value("finally", ""),
            .repeat = range(from, "repeat"),
            .rounds = range(from, "rounds"),
            .puts_down = from.value("puts_down", false),
            .short_arms = from.value("short_arms", false)};
}

}  // namespace

std::string mini_family::clip_of_set(int set, std::string_view clip) const {
    // "idle1" for set 3 becomes "1_idle1", or "3_idle1" if the family has `short_arms`.
    if (set == 3 && !short_arms) set = 1;
    return std::to_string(set) + "_" + std::string(clip);
}

const std::vector<mini_family>& def_families::list() {
    static const std::vector<mini_family> all = [] {
        std::vector<mini_family> made;
        // find() searches by halves and relies on the names arriving in order here.
        for (const auto& [name, record] : engine::files::data("data/minis_families.json").items())
            made.push_back(read(name, record));
        return made;
    }();
    return all;
}

const mini_family* def_families::find(std::string_view name) {  // the list is in the order of the names
    const auto found = std::ranges::lower_bound(list(), name, {}, &mini_family::name);
    // The search gives the first name that isn't smaller, which may be another one.
    return found != list().end() && found->name == name ? &*found : nullptr;
}
