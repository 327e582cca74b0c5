// Full-screen ads between two scenes: only where the settings allow them, never at the first opportunity of a run unless
// they say so, and never soon after another full screen.
#pragma once

#include <set>

#include "game/lib_ads/served_ads.hpp"

class interstitials final : public served_ads {
public:
    explicit interstitials(lib_ads_v2& ads);

    std::set<std::string, std::less<>> hook_names;     // the places in the game where they may come
    bool was_tried_before = false;                     // the first opportunity of this run has passed

    bool check_will_show_interstitial(std::string_view name);
    // True: one is shown. `force`: whatever the clock says.
    bool show_interstitial(std::string_view name, bool force = false, bool panel_off_next = false);

    void set_xp_counted_mode(bool on) { road_map_.xp_counted_mode = on; }  // the house's ads come by count
    bool get_xp_counted_mode() const { return road_map_.xp_counted_mode; }

    int change_scene_max_counter;                      // so many changes of scene lead to one
    bool change_scene(std::string_view name);          // true: this one did

private:
    bool should_show_interstitial(const ad_hook& hook, bool dry);
    void on_event(const std::string& action, const engine::event& event) override;

    int change_scene_counter_ = 0;
};
