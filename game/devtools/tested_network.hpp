// One ad network in the hands of developers, past the mediator: it starts, loads and shows on demand, whether the settings
// ask it or not. Its ids are those of its ad units in the settings; without them most networks have nothing.
#pragma once

#include <string>

#include "game/lib_ads/ads_provider.hpp"

class lib_ads_v2;

class tested_network : public engine::mortal {
public:
    tested_network(lib_ads_v2& ads, const std::string& provider);

    void start(const engine::json& ids = engine::json::object());  // only its first start counts
    void load(const std::string& kind);                // starts it, too
    void show(const std::string& kind);
    bool is_ready(const std::string& kind);

    void load_banner(const engine::json& size);        // in place of the last one
    void hide_banner(bool destroy);
    std::string turn_banners();                        // to the other edge, from the next one on; answers a label that says so
    const std::string& banner_edge() const { return banner_edge_; }

    // Functions of its plug-in, with values of an ad unit of that kind and `ids` besides. Answers what the last one that has
    // an answer says.
    engine::json run(const engine::json& calls, const std::string& kind, const engine::json& ids);

private:
    ad_hook unit(const std::string& kind) const;
    lib_ads_v2& ads_;
    const std::string provider_;
    ads_provider& lib_;
    std::string banner_edge_ = "top";
};
