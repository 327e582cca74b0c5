/*
 * Keeps one owned plug-in per name and hands out bare pointers to them; the first successful
 * lookup also passes on the debug setting.
 */
#include "game/frame/plugins.hpp"

#include <map>

#include "game/frame/tavrin_settings.hpp"

namespace {

struct entry {
    std::unique_ptr<plugins::plugin> plugin;
    bool in_use = false;
};

std::map<std::string, entry, std::less<>>& provided() {
    static std::map<std::string, entry, std::less<>> all;
    return all;
}

}  // namespace

// Whoever is first to use one tells it whether to write a log.
plugins::plugin* plugins::find(std::string_view name) {
    const auto found = provided().find(name);
    if (found == provided().end() || !found->second.plugin) return nullptr;
    auto& [plugin, in_use] = found->second;
    if (!std::exchange(in_use, true) && plugin->has("SetDebugMode"))
        plugin->call("SetDebugMode", json::array({tavrin_settings.debug}));
    return plugin.get();
}

plugins::plugin* plugins::find_service(std::string_view name) {
    return tavrin_settings.kardonEnterprise ? find(name) : nullptr;
}

// Replacing an entry destroys the old plug-in, so pointers that `find` gave out for it dangle. It
// also clears `in_use`, so the new one is told the debug setting again.
void plugins::provide(std::string name, std::unique_ptr<plugin> made) { provided()[std::move(name)] = {std::move(made)}; }
