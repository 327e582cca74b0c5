// Native plug-ins of phones: ad networks, consent, analytics, notifications. A desktop has none of them, so each is absent
// until somebody provides it, as tests do with scripted ones.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/events.hpp"

namespace plugins {

using engine::json;
using listener = std::function<void(const json& event)>;

class plugin {
public:
    virtual ~plugin() = default;
    virtual bool has(std::string_view operation) const = 0;
    // What the operation reports later reaches the listener, in a step of the game.
    virtual json call(std::string_view operation, const json& arguments = {}, listener told = {}) = 0;
};

plugin* find(std::string_view name);                     // "plugin.tavrin.sfbx"; null: absent
plugin* find_service(std::string_view name);             // the maker's, which only builds with `kardonEnterprise` carry
void provide(std::string name, std::unique_ptr<plugin> made);  // null takes it away again

}  // namespace plugins
