// Videos that a player chooses to watch for a reward. The game offers one while `is_video_ready`, and pays when
// "rewarded_video_event" says that the playback has ended with success; each video ends once, whatever its network reports.
#pragma once

#include "game/lib_ads/served_ads.hpp"

class rewarded_videos final : public served_ads {
public:
    explicit rewarded_videos(lib_ads_v2& ads);

    bool is_video_ready(std::string_view name, bool check_only = false);  // unless only checked, one is loaded when there is none
    void show_video(std::string_view name);

private:
    std::string obstacle(std::string_view name);       // to a video in this place; empty: there is none
    std::string cap_reached(const view_caps& caps, std::string_view name);
    engine::json views_of_last_day(std::string_view name) const;
    void remember_view(std::string_view name);
    void tell_end(bool success);
    bool wanted() const override;
    void on_answer(bool success) override;
    void on_event(const std::string& action, const engine::event& event) override;

    bool runs_ = false;                                // one whose end the game hasn't heard of
};
