#include "game/frame/def_constants.hpp"

#include <stdexcept>

#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"

void load_constants() {
    def_constants = {};
    for (const auto& [unit, constants] : engine::files::data("data/constants.json").items())
        if (const auto left = record::take(def_constants, constants); !left.empty())
            throw std::invalid_argument("data/constants.json: no such constants: " + unit + ": " + left.dump());
    if (tavrin_settings.ads_free) def_constants.album_free_packet_time = def_constants.album_free_packet_time_ads_free;
}
