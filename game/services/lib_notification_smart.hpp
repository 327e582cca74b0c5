// A reminder that knows the game: while the player is away it tells when the next free packet of the album is ready.
// Off unless the setting `push_notifications_smart` is on.
#pragma once

#include <string_view>

namespace lib_notification_smart {
void set_smart_notifications(std::string_view mode = "all");  // or "album_pack"; "clear" takes them back
}
