// The offer behind the clean button: the room is cleaned for a video or for coins.
#pragma once

#include <string>

class heads_up_display;

namespace magic_broom {
void offer(heads_up_display& hud, const std::string& location = {});  // absent: the room
}  // namespace magic_broom
