// Addresses of the maker's services. A host is a setting, empty as shipped: then there is no address, and a request for it
// fails as quietly as one without a network.
#pragma once

#include <string>
#include <utility>
#include <vector>

// `service` names the host in the settings' `hosts`; the query keeps its order, its values are encoded.
std::string service_address(const std::string& service, const std::string& path,
                            const std::vector<std::pair<std::string, std::string>>& query = {});
