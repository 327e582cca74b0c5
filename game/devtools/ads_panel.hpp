// Every step of the ad mediator by hand, and what it works with: how soon ads come, and which networks take part.
// Changes of the latter kind start it anew, once nobody has changed anything for four seconds.
#pragma once

#include "game/devtools/side_panel.hpp"
#include "game/devtools/tested_network.hpp"

class lib_ads_v2;

class ads_panel : public side_panel {
public:
    explicit ads_panel(lib_ads_v2& ads);
    const char* kind() const override { return "ads_panel"; }

private:
    std::vector<list_button> rows();
    std::vector<list_button> banner_rows();
    void ask_house_network();
    std::string change_timings();
    std::string switch_network(const std::string& network);
    void restart_soon();

    lib_ads_v2& ads_;
    tested_network admob_{ads_, "admob"};
    const engine::json usual_timings_;
    bool short_timings_ = false, restarted_ = false;  // by this panel
};
