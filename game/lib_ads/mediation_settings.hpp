// Which networks are asked for which ads, as the maker's settings server hands it out. The last valid answer is kept in
// "lib_ads_settings.json"; before there is one, those that come with the game count.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "game/lib_ads/ad_hook.hpp"

class mediation_settings {
public:
    void load_settings();
    bool store(const std::string& answer);             // false: it isn't valid, and everything stays as it was

    bool valid() const;
    std::vector<ad_hook> hooks() const;                // of this build's store, in the order of the settings
    std::set<std::string, std::less<>> placements() const;  // where interstitials may come: "exit_room"
    double min_time_between_ads() const;               // seconds
    double hours_between_updates() const;
    bool is_eu() const;
    std::string address() const;                       // where newer ones are; empty: there is no network

private:
    engine::json document_;
};
