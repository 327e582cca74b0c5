// Asks the maker's server once a start for the values that may change without an update, and writes those it understands
// into the settings, for this run only. Everybody hears of it by the event "remote_config_event". A build that names no
// server is answered on the spot.
#pragma once

#include <set>
#include <string>

#include "engine/events.hpp"
#include "engine/requests.hpp"

class remote_config_request : engine::mortal {
public:
    remote_config_request();

    std::string get_url() const;                       // empty: the build names no server
    void set_mode(std::string_view mode);              // "local" asks a developer's own server; only debug builds can
    const std::string& mode() const { return mode_; }
    void get_config();                                 // drops the answer that is still awaited
    void cancel_request();

    std::set<std::string> exclude_settings;            // the answer leaves them as they are

private:
    std::string app_id_, mode_ = "remote";
    engine::request download_request_;
};

namespace lib_remote_config {
// Of an answer: settings, then the event.
void parse_config(const engine::json& data, const std::set<std::string>& exclude_settings = {});
}
