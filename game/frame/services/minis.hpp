// What earlier folders call in game/minis.
#pragma once

#include <string>

#include "game/frame/hook.hpp"

namespace services {

struct minis_catalogue_service {
    hook<std::string(int id)> picture;               // of a mini, by its file
};
inline minis_catalogue_service def_minis;

struct play_log_service {
    hook<void()> load;                               // counts the minis' visits
};
inline play_log_service lib_minis_log_times;

}  // namespace services
