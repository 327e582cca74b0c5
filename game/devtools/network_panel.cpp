#include "game/devtools/network_panel.hpp"

#include <algorithm>

#include "engine/files.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

namespace {

const engine::json& networks() { return engine::files::data("data/ads/networks.json").at("networks"); }

}  // namespace

network_panel::network_panel(lib_ads_v2& ads) : side_panel({.tint = {1, 0.6f, 0.2f}, .handle_y = -120}), ads_(ads) {
    name = "network_panel";
    choose(networks().begin().key());
}

void network_panel::choose(const std::string& provider) {
    provider_ = provider;
    list().content().remove_children();
    add_buttons(list(), rows(), look());
}

std::vector<list_button> network_panel::rows() {
    const list_button line_end{};
    std::vector<list_button> all;
    for (const auto& [provider, network] : networks().items())
        all.push_back({provider, provider == provider_ ? "> " + provider + " <" : provider,
                       [this, provider = provider] { choose(provider); }});
    all.insert(all.end(), {line_end, line_end});
    for (const char* kind : {"interstitial", "interstitial_video", "rewarded_video", "banner"}) {
        if (!networks().at(provider_).contains(kind)) continue;
        std::ranges::move(rows(kind), std::back_inserter(all));
        all.push_back(line_end);
    }
    return all;
}

std::vector<list_button> network_panel::rows(const std::string& kind) {
    const auto& [lib, units, initialized] = ads_.network_named(provider_);
    const auto found = std::ranges::find(units, kind, &ad_hook::kind);
    const ad_hook hook = found != units.end() ? *found : ad_hook({{"p", provider_}, {"ty", kind}});
    const std::vector<ad_hook> all = units.empty() ? std::vector{hook} : units;
    ads_provider* const network = lib.get();
    const auto row = [&](const std::string& step, button_action act) { return list_button{step + "_" + kind, step + " " + kind, act}; };

    // Only its first start counts.
    const list_button load = row("load", [=] { network->init(all), network->load(hook); });
    const list_button show = row("show", [=] { network->show(hook); });
    if (kind == "banner") return {load, row("hide", [=] { network->hide(hook, false); })};
    if (kind != "rewarded_video") return {load, show};
    return {load, show, row("ready", [=] { return std::string(network->is_ready(hook) ? "ready: yes" : "ready: no"); })};
}
