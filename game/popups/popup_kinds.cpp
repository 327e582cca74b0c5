#include "game/popups/popup_kinds.hpp"

#include <algorithm>
#include <map>

#include "engine/files.hpp"
#include "game/frame/record.hpp"
#include "game/popups/kinds/chemistry_offers.hpp"
#include "game/popups/kinds/class_bell.hpp"
#include "game/popups/kinds/game_over.hpp"
#include "game/popups/kinds/languages_popup.hpp"
#include "game/popups/kinds/notices.hpp"
#include "game/popups/kinds/offers.hpp"
#include "game/popups/kinds/rentals.hpp"
#include "game/popups/kinds/settings_popup.hpp"

namespace popup_kinds {
namespace {

using definitions = std::map<std::string, popup_def, std::less<>>;

definitions read_definitions() {
    definitions all;
    for (const auto& [kind, row] : engine::files::data("data/popups.json").at("kinds").items())
        record::read(all[kind], row);
    return all;
}

constexpr std::pair<std::string_view, builder> builders[] = {
    {"settings", settings_popup},
    {"languages", languages_popup},
    {"continue_minigame", offers::continue_minigame},
    {"game_over", game_over},
    {"biology_merge_zoom_out", offers::for_some_time},
    {"biology_merge_magnet", offers::for_some_time},
    {"biology_merge_speed_up", offers::for_some_time},
    {"speedup_mini_egg", offers::for_some_time},
    {"buy_mini", offers::buy_mini},
    {"watch_video", offers::watch_video},
    {"packet_video", offers::packet_video},
    {"chemistry_double_ingredients", chemistry_offers::double_ingredients},
    {"chemistry_shop_ingredients", chemistry_offers::ingredients},
    {"chemistry_double_potion", chemistry_offers::double_potion},
    {"timed_clothes", rentals::clothes},
    {"timed_box", rentals::box},
    {"character_locked", rentals::character},
    {"out_of_coins", notices::out_of_coins},
    {"fish_locked", notices::locked},
    {"ingredient_missing", notices::missing},
    {"mini_locked", notices::locked},
    {"minis_full", notices::shining},
    {"collect_minis", notices::gift},
    {"class_start", class_bell::start},
    {"class_end", class_bell::end},
};

}  // namespace

const popup_def* find(std::string_view kind) {
    static const definitions all = read_definitions();
    const auto found = all.find(kind);
    return found == all.end() ? nullptr : &found->second;
}

bool build(popup& made) {
    const auto* found = std::ranges::find(builders, made.popup_kind, &std::pair<std::string_view, builder>::first);
    if (found != std::end(builders) && !found->second(made)) return false;
    made.lay_out();
    return true;
}

}  // namespace popup_kinds
