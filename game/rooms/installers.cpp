#include "game/rooms/installers.hpp"

installer_table& installers(std::string_view module) {
    static std::map<std::string, installer_table, std::less<>> modules;
    const auto found = modules.find(module);
    return found == modules.end() ? modules[std::string(module)] : found->second;
}

std::vector<std::string_view>& lodgers(std::string_view room) {
    static std::map<std::string, std::vector<std::string_view>, std::less<>> rooms;
    const auto found = rooms.find(room);
    return found == rooms.end() ? rooms[std::string(room)] : found->second;
}

installer find_installer(std::string_view module, std::string_view name) {
    std::vector<std::string_view> modules = {module};
    modules.insert(modules.end(), lodgers(module).begin(), lodgers(module).end());
    modules.push_back("");
    for (std::string_view each : modules)
        if (const auto found = installers(each).find(name); found != installers(each).end()) return found->second;
    return nullptr;
}
