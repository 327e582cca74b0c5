// A plug-in for tests: it notes every call, answers from a table, and reports what the test tells it to.
#pragma once

#include <map>
#include <set>
#include <vector>

#include "game/frame/plugins.hpp"

class scripted_plugin final : public plugins::plugin {
public:
    struct call_record {
        std::string operation;
        engine::json arguments;
    };

    // Provided under its name until the test takes it away; the game owns it.
    static scripted_plugin& provide(const std::string& name) {
        auto made = std::make_unique<scripted_plugin>();
        auto& plugin = *made;
        plugins::provide(name, std::move(made));
        return plugin;
    }

    bool has(std::string_view operation) const override { return !missing.contains(std::string(operation)); }
    engine::json call(std::string_view operation, const engine::json& arguments, plugins::listener told) override {
        const std::string name(operation);
        calls.push_back({name, arguments});
        if (told) listeners[name] = std::move(told);
        const auto answer = answers.find(name);
        return answer == answers.end() ? engine::json() : answer->second;
    }
    void tell(const std::string& operation, const engine::json& event) {
        if (const auto listener = listeners.find(operation); listener != listeners.end()) listener->second(event);
    }

    std::set<std::string> missing = {"SetDebugMode"};  // operations that this version of the plug-in lacks
    std::map<std::string, engine::json> answers;
    std::vector<call_record> calls;
    std::map<std::string, plugins::listener> listeners;
};
