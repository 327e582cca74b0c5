// The mail by which players of a debug build send their rooms, heroes and log to the developers.
#pragma once

namespace utils {

void send_data();

}  // namespace utils
