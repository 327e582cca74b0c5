// One ad unit of the mediation settings: which network is asked, with which ids, how often, and how it has fared so far.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "engine/events.hpp"

struct view_caps {
    std::optional<double> shows_per_day, shows_per_hour;
};

struct ad_hook {
    ad_hook() = default;
    explicit ad_hook(const engine::json& entry);

    std::string provider;                // "admob"
    std::string kind;                    // "interstitial", "interstitial_video", "rewarded_video", "banner" or "panel"
    engine::json ids = engine::json::object();  // what its network may read: pid, sid, tid, yAlign …
    double priority = 0;                 // the lowest is asked first
    double cap = 1;                      // shows in a cycle
    double count_together = 0;           // ad units with the same number share their count; 0: none
    bool not_twice = false;              // comes last while its network has shown the latest ad of its kind
    bool opens = false;                  // may show at the first opportunity of a run
    std::map<std::string, view_caps, std::less<>> caps;  // of videos, by the place in the game that offers them

    double displayed = 0;                // in this cycle
    bool success = false;                // it holds an ad
    std::int64_t last_try = 0;           // seconds since 1970, of the last answer to a load
};
