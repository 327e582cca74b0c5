// What has happened since somebody last asked: global events, analytics events and sounds, with their game time.
#pragma once

#include <string_view>
#include <vector>

#include "engine/events.hpp"

class event_log {
public:
    event_log();
    ~event_log();
    event_log(const event_log&) = delete;

    // Takes the entries of that name out of the log, oldest first; without a name all.
    engine::json take(std::string_view name = {});

private:
    std::vector<engine::json> entries_;
};
