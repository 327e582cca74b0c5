#include "game/services/lib_notification_smart.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/services/lib_notification.hpp"

namespace {

// Seconds until the packet lies there; 0: it does already, or nobody has ever taken one.
double album_pack_wait() {
    const auto last = lib_database::get_data("album", "last_time");
    if (!last.is_number()) return 0;
    const double wait = def_constants.album_free_packet_time;
    return std::min(wait, wait - double(engine::clock::calendar() - last.get<std::int64_t>()));
}

void remind_of_album_pack() {
    const double wait = album_pack_wait();
    if (wait <= 0) return utils::print_debug("LIB_NOTIFICATION_SMART", "album_pack notification not set: negative time");
    lib_notification::clear_notifications({{"tag", "album_pack"}});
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
