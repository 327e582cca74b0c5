/*
 * Lists a button for each network, followed by those that start, load and show ads of the chosen
 * one, all made from two data files. Choosing a network replaces the tested_network and then the
 * whole list, since the actions of the rows keep a plain pointer to it. rows() puts the list
 * together: the networks, the kinds of ads that the chosen one has, and its own extra rows.
 */
#include "game/devtools/network_panel.hpp"

#include <algorithm>

#include "engine/files.hpp"
#include "game/devtools/tested_network.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"

using engine::json;

namespace {

const json& networks() { return engine::files::data("data/ads/networks.json").at("networks"); }

json own_rows_of(const std::string& provider) {
    return engine::files::data("data/ads/test_panels.json").value(provider, json::array());
}

}  // namespace

network_panel::network_panel(lib_ads_v2& ads) : side_panel({.tint = {1, 0.6f, 0.2f}, .handle_y = -120}), ads_(ads) {
    name = "network_panel";
    choose(networks().begin().key());
}

// Defined here, where tested_network is a complete type. The header only declares it, and the
// unique_ptr needs the full type to delete it.
network_panel::~network_panel() = default;

void network_panel::choose(const std::string& provider) {
    provider_ = provider;
    network_ = std::make_unique<tested_network>(ads_, provider);
    // The old buttons have to go, as their actions point to the network just replaced. rows()
    // reads provider_ and network_, so both are set before it is called.
    list().content().remove_children();
    add_buttons(list(), rows(), look());
}

std::vector<list_button> network_panel::rows() {
    const list_button line_end{};
    std::vector<list_button> all;
    for (const auto& [provider, network] : networks().items())
        all.push_back({provider, provider == provider_ ? "> " + provider + " <" : provider,
                       [this, provider = provider] { choose(provider); }});
    all.insert(all.end(), {line_end, line_end, {"init", "Init", [this] { network_->start(); }}, line_end});
    for (const char* kind : {"interstitial", "interstitial_video", "rewarded_video", "banner"}) {
        // A kind that "networks.json" doesn't list for this network gets neither buttons nor a
        // line of its own.
        if (!networks().at(provider_).contains(kind)) continue;
        std::ranges::move(rows(kind), std::back_inserter(all));
        all.push_back(line_end);
    }
    for (const json& def : own_rows_of(provider_)) all.push_back(own_row(def));
    return all;
}

std::vector<list_button> network_panel::rows(const std::string& kind) {
    tested_network* const network = network_.get();
    const auto row = [&](const std::string& step, button_action act) { return list_button{step + "_" + kind, step + " " + kind, act}; };
    const list_button load = row("load", [=] { network->load(kind); }), show = row("show", [=] { network->show(kind); });
    if (kind == "banner")
        return {load, row("hide", [=] { network->hide_banner(false); }), show, row("destroy", [=] { network->hide_banner(true); }),
                {"banner_pos", "Banner pos: top", [=] { return network->turn_banners(); }}};
    if (kind != "rewarded_video") return {load, show};
    return {load, show, row("ready", [=] { return std::string(network->is_ready(kind) ? "ready: yes" : "ready: no"); })};
}

// A banner of some size, another start, or calls of the plug-in; with "on" the button is a switch and hands over its state.
list_button network_panel::own_row(const json& def) {
    tested_network* const network = network_.get();
    const std::string label = def.at("label"), kind = def.value("of", "interstitial");
    // The first key found decides: "banner", then "start", then "calls" with or without "on". The
    // actions hold their own copies of `def` and don't depend on the file's data staying loaded.
    if (def.contains("banner")) return {label, label, [=] { network->load_banner(def["banner"]); }};
    if (def.contains("start")) return {label, label, [=] { network->start(def["start"]); }};
    if (!def.contains("on"))
        return {label, label, [=] {
            const json answer = network->run(def.at("calls"), kind, def.value("ids", json::object()));
            // A null answer gives back the plain label; any other is put behind it after a colon.
            return answer.is_null() ? label : label + ": " + utils::as_text(answer);
        }};
    const auto called = [label](bool on) { return label + (on ? ": ON" : ": OFF"); };
    // The state is shared so that copies of this action turn the same switch. With "on" false in
    // the file, the first press sends true to the calls and returns the label with ": ON".
    // Choosing a network builds the rows anew, and the state starts from the file again.
    return {label, called(def["on"]), [=, on = std::make_shared<bool>(def["on"])] {
        *on = !*on;
        network->run(def.at("calls"), kind, {{"on", *on}});
        return called(*on);
    }};
}
