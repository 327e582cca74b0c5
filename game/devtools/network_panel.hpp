// One ad network by hand, past the mediator: it starts, loads and shows on demand, whether the settings ask it or not. Its ids
// are those of its ad units in the settings; without them most networks have nothing.
#pragma once

#include "game/devtools/side_panel.hpp"
#include "game/lib_ads/ad_hook.hpp"

class ads_provider;
class lib_ads_v2;

class network_panel : public side_panel {
public:
    explicit network_panel(lib_ads_v2& ads);
    const char* kind() const override { return "network_panel"; }

private:
    void choose(const std::string& provider);
    std::vector<list_button> rows();
    std::vector<list_button> rows(const std::string& kind_of_ads);

    lib_ads_v2& ads_;
    std::string provider_;
};
