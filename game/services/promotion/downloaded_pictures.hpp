// Pictures from servers, fetched one after another into a folder of their own. A server chooses neither folder nor kind of
// file: a picture is named by the last part of its address, and only if that is a plain name. It is there whole or not at all.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/requests.hpp"
#include "engine/timers.hpp"

namespace downloaded_pictures {

inline constexpr auto folder = "xpcache/";

bool is_plain_name(std::string_view name);            // letters, digits, "-", "_" and "."; no leading dot
std::string file_of(const std::string& address);      // "xpcache/kite-hd.png" in the documents; empty: it names no picture
bool is_there(const std::string& address);
std::string content_of(const std::string& address);   // for `engine::saved_image`

struct outcome {
    std::string problem = {}, address = {};           // empty: all are there
    explicit operator bool() const { return problem.empty(); }
};

class chain : engine::mortal {
public:
    // What is still missing; a failure ends it. A chain that runs is given up for the new one.
    void fetch(std::vector<std::string> addresses, std::function<void(const outcome&)> then, double pause_ms = 0);
    void cancel();
    bool running() const { return download_.running() || pause_.running(); }

private:
    void next();
    void take(const std::string& address, const engine::answer& got);
    void end(outcome how);

    std::vector<std::string> missing_;                // the next one is the last
    std::function<void(const outcome&)> then_;
    double pause_ms_ = 0;
    engine::timer pause_;
    engine::request download_;
};

}  // namespace downloaded_pictures
