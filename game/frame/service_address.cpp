/*
 * Builds an address from the settings' network mode, the host, the path and the query, in that
 * order; an unknown or empty host gives an empty string.
 */
#include "game/frame/service_address.hpp"

#include "engine/requests.hpp"
#include "game/frame/tavrin_settings.hpp"

std::string service_address(const std::string& service, const std::string& path,
                            const std::vector<std::pair<std::string, std::string>>& query) {
    const auto host = tavrin_settings.hosts.find(service);
    if (host == tavrin_settings.hosts.end() || host->second.empty()) return "";

    std::string address = tavrin_settings.network_mode + host->second + path;
    char separator = '?';
    for (const auto& [key, value] : query) {
        // The first pair gets '?', later ones '&': a=1 and b=2 become "?a=1&b=2". Keys go in
        // unencoded.
        address += std::exchange(separator, '&') + key + '=' + engine::url_encoded(value);
    }
    return address;
}
