// What heroes do by themselves: for each behaviour mode the clips that a hero plays in it, in which order and with
// which pauses, and what else he may do meanwhile. Designers keep the modes in "data/heroes/modes.json";
// `hero_behaviour` plays them.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events.hpp"

namespace def_animation {

using clips = std::vector<std::string>;

struct whole_range {
    int min = 1, max = 1;
    int any() const;
};

// Clips to choose from, by posture.
struct clip_list {
    clips normal, sitting;
    int chance = 100;                     // among several lists
    bool in_order = false;                // all of them, one after the other
    const clips& of(bool sits) const { return sits ? sitting : normal; }
};

struct mode {
    clip_list start, idle, end, loop;
    std::vector<clip_list> random;        // one list, or several of which one is drawn first
    clips hanging;                        // a potion's: in place of "hanging", while he is carried
    std::string override_clip;            // a potion's: looped over whatever else he plays

    // A sequence: idle clips, random clips, idle clips, a pause; and again.
    bool sequence = false;
    whole_range start_count, idle_before, idle_after, random_count;
    std::optional<whole_range> loops;     // absent: without end
    std::optional<whole_range> delay;     // ms
    float time_scale = 1;

    std::string go_back_to_mode;          // what lasts of it, when a reaction is over
    std::string next;                     // the mode that follows it when it is over; empty: what lasts
    bool returns = false;                 // after the last clip; else he keeps its last pose
    bool is_reaction = false;             // then he goes on with what he did
    bool force_randoms = false;           // random clips don't wait for their turn
    bool dont_cancel_on_move = false, cant_hit = false, cant_eat = false;
    bool can_breathe = false, can_fart = false, can_wish = false, can_speak = false, can_hold_item = false;
};

const mode* find(std::string_view name);  // null: such a hero breathes and blinks, nothing more
std::vector<std::string> names();

bool has_clip(std::string_view name);     // modes name no others
const std::vector<std::string>& unknown_names();  // what the modes name in vain, each behind its mode

}  // namespace def_animation
