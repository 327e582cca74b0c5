// The buttons of one ad network at a time. All networks load and show alike; what only one of them can do stands in
// "data/ads/test_panels.json".
#pragma once

#include "game/devtools/side_panel.hpp"

class lib_ads_v2;
class tested_network;

class network_panel : public side_panel {
public:
    explicit network_panel(lib_ads_v2& ads);
    ~network_panel() override;
    const char* kind() const override { return "network_panel"; }

private:
    void choose(const std::string& provider);
    std::vector<list_button> rows();
    std::vector<list_button> rows(const std::string& kind_of_ads);
    list_button own_row(const engine::json& def);

    lib_ads_v2& ads_;
    std::string provider_;
    std::unique_ptr<tested_network> network_;
};
