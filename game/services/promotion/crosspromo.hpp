// The older row of the maker's other games for a host that has a place for it: it is built into a group of his, he hears of
// each tap, and he decides when a game's page in the store opens.
#pragma once

#include <functional>
#include <optional>

#include "engine/display/display_object.hpp"

namespace crosspromo {

struct init_params {
    engine::ref<engine::group> parent_group;
    float size_x = 96, size_y = 130;                  // of an icon
    std::function<void(int position)> item_callback = {};  // from 1, in the list of games
    std::optional<float> start_x = {};                // of the first icon; absent: in the middle of the screen
    float start_y = 0;
};

void init(const init_params& params);                 // in place of an earlier one
bool newAppsExist();                                  // a newer list waits on the server
void openDownloadURL(int position);                   // past the parental gate
void destroy();

}  // namespace crosspromo
