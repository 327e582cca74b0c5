#include "game/minis/world/world_map.hpp"

#include <cmath>

#include "engine/stage.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/world/egg_offer.hpp"
#include "game/minis/world/world_data.hpp"
#include "game/popups/lib_popups.hpp"

world_map::world_map() {
    add_layer("pages");
    const engine::box screen = engine::screen::play_area();
    pages_ = add_item<page_turner>("page_buttons", *this, page_turner_params{
        .pages = int(world_data::maps().size()), .arrows_x = screen.width() / 2 - 29 - utils::get_safe_offset()});
    pages_->y = screen.height() / 2 - 30;
    pages_->hear_swipes(*layer("background"));
    pages_->on_tap = [this](const engine::touch_event& e) { touch_mini(e); };
    pages_->on_turn = [this] { draw_page(); };
    draw_page();
    play_sound("bg_mini_world", {.loops = -1});  // under both tabs
}

// The north is never cut off.
void world_map::draw_page() {
    auto& page = add_item<game_object>("page", *layer("pages"));
    const auto& map = page.add<engine::image>("images/minis/" + world_data::maps()[std::size_t(pages_->page - 1)]);
    page.y = (map.h - engine::screen::play_area().height()) / 2;
    draw_minis();
}

void world_map::draw_minis() {
    auto& page = *item<game_object>("page");
    for (const mini_def& mini : def_minis::list()) {
        if (mini.minimap_page_num != pages_->page || !egg_offer::is_available(mini.mini_id)) continue;
        const bool owned = lib_database::get_minis_qty(mini.mini_id) > 0;
        auto& marker = page.add_item<engine::image>("mini_" + std::to_string(mini.mini_id), page,
                                                    owned ? mini.map_picture() : mini.map_silhouette(),
                                                    mini.minimap.width, mini.minimap.height);
        const engine::point at = world_data::place_on_map(mini.name);
        marker.x = at.x, marker.y = at.y;
    }
}

// The nearest one, where they stand close together.
void world_map::touch_mini(const engine::touch_event& e) {
    auto& page = *item<game_object>("page");
    const engine::point finger = page.to_local({e.x, e.y});
    float nearest = 40;                    // points
    int touched = 0;
    for (const mini_def& mini : def_minis::list())
        if (const auto* marker = page.item("mini_" + std::to_string(mini.mini_id)))
            if (const float away = std::hypot(marker->x - finger.x, marker->y - finger.y); away < nearest)
                nearest = away, touched = mini.mini_id;
    if (!touched) return;
    lib_popups::bounce(*page.item("mini_" + std::to_string(touched)),
                       [this, touched] { egg_offer::show(*this, touched, "Map"); });
}
