// The offer behind the clean button: the room is cleaned for a video or for coins.
#pragma once

class heads_up_display;

namespace magic_broom {
void offer(heads_up_display& hud);
void forget_video(heads_up_display& hud);  // one that still runs cleans nothing any more
}  // namespace magic_broom
