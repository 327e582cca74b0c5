// The mediator with networks that a test plays: their plug-ins note what they are asked, and the test raises their events.
#pragma once

#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/lib_ads/lib_ads_v2.hpp"
#include "tests/game/scripted_plugin.hpp"
#include "tests/game/windowless.hpp"

// Runs the real lib_ads_v2 in a windowless engine against plug-ins that a test controls. The
// mediator is created in start(), so a test first registers its plug-ins and stores its settings.
// From then on tell() raises a network's events, while heard() and called() count what came of
// them. Events of four names are collected from construction on, those of the mediator's start
// included.
class scripted_networks : public windowless {
protected:
    using json = engine::json;

    scripted_networks() {
        start_engine({.safe_area = {.top = 20}, .calendar = 1'700'000'000});
        load_settings({.store = "play"});
        session = {};
        tavrin_settings.rewarded_videos_disabled = false;
        for (const char* heard : {"rewarded_video_event", "interstitialClose", "lib_ads_v2_event", "analytics_event"})
            engine::events::listen(ears, heard, [this](const engine::event& event) { events.push_back(event); });
    }
    ~scripted_networks() override {
        for (const auto& name : provided) plugins::provide(name, nullptr);
        load_settings({});
    }

    scripted_plugin& provide(const std::string& name) {
        // Noted for the destructor, which sets the name back to nullptr, so that the next test
        // doesn't meet this plug-in.
        provided.push_back(name);
        return scripted_plugin::provide(name);
    }
    scripted_plugin& network(const std::string& name) { return provide("plugin.tavrin.lib_ads." + name); }

    // Stored settings with these ad units, and others of their fields.
    void settle(const json& hooks, const json& more = json::object()) {
        json document = {{"a", "zenkoschool"}, {"uh", 24}, {"h", "exit_room, exit_shop"}, {"s", {{"play", hooks}}}};
        // Replaces whole top-level fields: {"uh", 0} takes the place of 24, and an "s" in `more`
        // would drop the ad units of `hooks`.
        document.update(more);
        utils::saveTable(document, "lib_ads_settings.json");
    }
    void start() {
        mediator = std::make_unique<lib_ads_v2>();
        run(1100);
    }

    static void tell(const char* event, const char* provider, const char* type, const char* status) {
        engine::events::dispatch({event, {{"provider", provider}, {"type", type}, {"status", status}}});
    }
    int heard(const std::string& name, const json& fields = json::object()) const {
        return int(std::ranges::count_if(events, [&](const engine::event& event) {
            // Laying `fields` over a copy changes nothing if the event has them all with these
            // values; without `fields` the name alone decides.
            json all = event.fields;
            all.update(fields);
            return event.name == name && all == event.fields;
        }));
    }
    static int called(const scripted_plugin& plugin, const std::string& operation) {
        return int(std::ranges::count(plugin.calls, operation, &scripted_plugin::call_record::operation));
    }

    engine::mortal ears;
    std::vector<engine::event> events;
    std::vector<std::string> provided;
    std::unique_ptr<lib_ads_v2> mediator;
};
