/*
 * Reads the player's record from its settings file at start, makes one with default values when
 * the file gives none, and writes it back. Keys the record doesn't take wait in `others` and
 * return to the file at each save.
 */
#include "game/frame/session.hpp"

#include "engine/device.hpp"
#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/table_files.hpp"

namespace {

session_record new_session() {
    session_record made;
    made.music = made.sound = !engine::device::simulator();
    made.music_volume = 0.35;
    made.sound_volume = 1;
    made.notifications = tavrin_settings.push_notifications;
    made.gpgs = tavrin_settings.game_services_enabled;
    made.video_ads = tavrin_settings.showAds || tavrin_settings.force_show_rewarded;
    return made;
}

}  // namespace

void load_session() {
    const auto stored = utils::loadTable(tavrin_settings.session_data_file);
    if (stored.is_object()) {
        session = {};
        // Whatever no field claims is kept, so saving doesn't drop it.
        session.others = record::take(session, stored);
        return;
    }
    if (!stored.is_null()) engine::files::set_aside(tavrin_settings.session_data_file);
    session = new_session();
    utils::saveSession();
}

void utils::saveSession() {
    auto all = session.others;
    // Fields go over the leftovers, so the record wins where both have a key.
    all.update(record::write(session));
    saveTable(all, tavrin_settings.session_data_file);
}
