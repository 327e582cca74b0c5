/*
 * Fills the shared constants from all groups of the data file; the groups' names are ignored, so a
 * field's name must be unique across them.
 */
#include "game/frame/def_constants.hpp"

#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"

void load_constants() {
    def_constants = {};
    for (const auto& [unit, constants] : engine::files::data("data/constants.json").items())
        record::read(def_constants, constants);
    if (tavrin_settings.ads_free) def_constants.album_free_packet_time = def_constants.album_free_packet_time_ads_free;
}
