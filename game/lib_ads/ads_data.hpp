// What the mediator remembers between runs, in "lib_ads_data.json": when settings came last, when which video was watched,
// and how many ads there have been.
#pragma once

#include <string_view>

#include "engine/events.hpp"

class ads_data {
public:
    ads_data();                                                 // reads the file
    engine::json get_data(std::string_view key) const;          // null: there is none
    void set_data(std::string_view key, engine::json value);    // and saves it
    void forget_times();                                        // and counts, until the next start

private:
    engine::json data_ = engine::json::object();
};
