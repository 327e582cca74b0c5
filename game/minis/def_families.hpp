// What minis can do. A mini never plays a clip by its name: others ask for a family ("idle", "toy_get"), one of its
// clips is drawn, and what follows after it stands here too. Designers keep the families in
// "data/minis_families.json".
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/heroes/def_animation.hpp"

struct mini_family {
    std::string name;
    std::vector<std::string> clips;        // "idle1", as "1_idle1" in the first clip set

    // After a clip comes `next`; empty: it keeps the last pose. With `repeat`, `then` comes after so many more
    // clips, and after `rounds` of these `finally` in its place.
    std::string next;
    std::string then, finally;
    std::optional<def_animation::whole_range> repeat, rounds;
    bool puts_down = false;                // what it holds, as its last clip ends
    bool short_arms = false;               // the dinosaurs of the third clip set have clips of their own for it

    bool is_sleepy() const { return clips.front().starts_with("tired"); }
    std::string clip_of_set(int set, std::string_view clip) const;
};

namespace def_families {
const std::vector<mini_family>& list();
const mini_family* find(std::string_view name);  // null: there is none
}  // namespace def_families
