// What the rooms tell the log: why something is refused, what can't be restored. The tag names the room that was built last.
#pragma once

#include "game/frame/utils/debug_log.hpp"

inline std::string room_log_tag = "LIB ITEMS";

template <class... Values>
void log_room(const Values&... values) {
    utils::print_debug(room_log_tag, values...);
}
