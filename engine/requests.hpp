// Requests to servers. An answer comes as an event of a step and ends with its owner; nothing ever waits for one.
// Addresses are https; plain http reaches only this machine, where developers run a server of their own.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/life.hpp"

namespace engine {

struct answer {
    bool error = false;                          // no answer came: `body` says why
    int status = 0;                              // 200, 404 …
    std::string body;                            // at most 16 MB
    std::map<std::string, std::string> headers;  // names in lower case

    std::string header(const std::string& name) const;  // "content-type"; empty: it has none
};

class request {
public:
    request() = default;                         // an empty handle: everything is a no-op
    void cancel();                               // its answer is dropped
    bool running() const;

    struct record;

private:
    friend request get(mortal&, const std::string&, std::function<void(const answer&)>);
    std::weak_ptr<record> record_;
};

request get(mortal& owner, const std::string& address, std::function<void(const answer&)> then);

std::string url_encoded(std::string_view value);  // for a place in an address

}  // namespace engine
