/*
 * Sets a reminder of the next album pack when the game is left and takes back the whole "smart"
 * group on return, as the system events in lib_notification ask for it.
 */
#include "game/services/lib_notification_smart.hpp"

#include "game/collections/album/album_packets.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/lib_notification.hpp"

namespace {

void remind_of_album_pack() {
    const auto wait = double(album::packet_due_in());
    if (wait <= 0) return utils::print_debug("LIB_NOTIFICATION_SMART", "album_pack notification not set: negative time");
    // Suspend and exit may both lead here, so the earlier one is taken back first.
    lib_notification::clear_notifications({{"tag", "album_pack"}});
    // A pack due in 600 seconds is announced after 900, or after 610 in debug.
    lib_notification::set_notification({.text = utils::get_text("album_pack", "smart_notifications"),
                                        .delay = wait + (tavrin_settings.debug ? 10 : 300),
                                        .group = "smart",
                                        .tag = "album_pack"});
}

}  // namespace

void lib_notification_smart::set_smart_notifications(std::string_view mode) {
    if (!tavrin_settings.push_notifications_smart || !lib_notification::notifications_enabled()) return;
    if (mode == "clear") lib_notification::clear_notifications({{"group", "smart"}});
    else remind_of_album_pack();
}
