// What is asked of the maker's ad server, and how its answers are read. Of the player it hears only the random id of this
// install, encrypted under itself: other games of the maker make the same text of it, and so the server can compare.
#pragma once

#include <string>

#include "engine/events.hpp"
#include "engine/requests.hpp"

namespace ad_server {

std::string encoded_id();
std::string encoded_sku(const std::string& sku);      // of a game on this install

// Empty: there is no network.
std::string address(const std::string& app_id);       // of all requests about ads, each adds its own parameters
std::string referrer_address();
std::string with(const std::string& address, const std::string& key, const std::string& value);

struct reply {
    bool ok = false;
    engine::json body = engine::json::object();
    std::string info;                                 // why not
};
reply read(const engine::answer& got, const std::string& what = {}, const char* refused = "");

}  // namespace ad_server
