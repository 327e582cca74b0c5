/*
 * Lays out one page for each map of the world and turns touches on it into egg offers. While a
 * page is drawn, each mini that belongs on it and can be had gets a marker named after its id.
 * That name is the only link between drawing and later use: the greeting of a new mini and the
 * search for a touched one both look markers up by it on the page that is open. So a mini without
 * a marker there is passed over.
 */
#include "game/minis/world/world_map.hpp"

#include <cmath>

#include "engine/stage.hpp"
#include "game/frame/lib_database.hpp"
#include "game/items/common/won_shine.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/world/egg_offer.hpp"
#include "game/minis/world/world_data.hpp"
#include "game/popups/lib_popups.hpp"

namespace {

std::string marker_name(int mini_id) { return "mini_" + std::to_string(mini_id); }

void add_mini(game_object& map, const mini_def& mini) {
    const bool owned = lib_database::get_minis_qty(mini.mini_id) > 0;
    auto& made = map.add_item<engine::image>(marker_name(mini.mini_id), map,
                                             owned ? mini.map_picture() : mini.map_silhouette(),
                                             mini.minimap.width, mini.minimap.height);
    // The place goes by the mini's name, whereas the marker goes by its id.
    const engine::point at = world_data::place_on_map(mini.name);
    made.x = at.x, made.y = at.y;
    if (!owned)                            // two that stand close would run together
        map.add_shadow_shader(marker_name(mini.mini_id), "items",
                              {.outline_size = 1.5f, .shadow_size = 0, .dont_make_snapshot = true});
}

// On low screens the south is cut off, not the north, which has less room.
void draw_map(game_object& map, int number) {
    // Pages count from 1, the list of maps from 0.
    const auto& land = map.add<engine::image>("images/minis/" + world_data::maps()[std::size_t(number - 1)]);
    const engine::box screen = engine::screen::play_area();
    // A land 400 high on a screen 320 high moves down by 40, half of what is over.
    map.y = (land.h - screen.height()) / 2;
    map.clip_size = {screen.width(), land.h};  // or it would reach into its neighbour
    for (const mini_def& mini : def_minis::list())
        if (mini.minimap_page_num == number && egg_offer::is_available(mini.mini_id)) add_mini(map, mini);
}

}  // namespace

world_map::world_map(int new_mini) {
    pages_ = add_item<sliding_pages>("pages", *this, int(world_data::maps().size()), draw_map);
    pages_->on_tap = [this](const engine::touch_event& e) { touch_mini({e.x, e.y}); };
    // A new_mini other than 0 must be known to def_minis, since the result is used at once.
    pages_->open(new_mini ? def_minis::find(new_mini)->minimap_page_num : 1);
    play_sound("bg_mini_world", {.loops = -1});  // under both tabs
}

void world_map::welcome(int mini_id) {
    game_object& map = pages_->page();
    auto* marker = map.item(marker_name(mini_id));
    if (!marker) return;                   // the player has turned the page already
    shine_for_a_while(map, map, {marker->x, marker->y});
    // Follows the shine, so that the marker lies above it.
    marker->to_front();
    lib_popups::bounce(*marker, {}, true);
    play_sound("new_mini_show");
}

// The nearest one, where they stand close together.
void world_map::touch_mini(engine::point content) {
    game_object& map = pages_->page();
    // The markers' places are in the map's own coordinates, and the map is shifted on low screens.
    const engine::point finger = map.to_local(content);
    // Starts as the reach of a finger and shrinks with each hit: of markers 30 and 12 away the
    // second wins, and one exactly 40 away is missed.
    float nearest = 40;                    // points
    int touched = 0;
    for (const mini_def& mini : def_minis::list())
        if (const auto* marker = map.item(marker_name(mini.mini_id)))
            if (const float away = std::hypot(marker->x - finger.x, marker->y - finger.y); away < nearest)
                nearest = away, touched = mini.mini_id;
    if (!touched) return;
    // shown() is asked when the bounce calls back, as the player may have left the page by then.
    lib_popups::bounce(*map.item(marker_name(touched)),
                       [this, touched] { if (shown()) egg_offer::show(*this, touched, "Map"); });
}
