/*
 * Works out which eggs may be had and starts their purchase. A sale first looks for a free
 * incubator, and the egg goes there once it is gained. With none free, a popup says so and no
 * price is asked. The popups share the same name and icon data.
 */
#include "game/minis/world/egg_offer.hpp"

#include "engine/scenes.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/minis_data.hpp"
#include "game/ui/lib_ui.hpp"

namespace {

engine::json about(int mini_id) {
    const mini_def& mini = *def_minis::find(mini_id);
    return {{"mini_name", mini.name},
            {"icon", {{"image", mini.egg}, {"width", 91}, {"height", 92.4}, {"outline", true}, {"ignore_holes", true}}}};
}

}  // namespace

// Counts the pets not yet owned that come earlier in the sequence. With the first owned and the
// next four not, those four have 0, 1, 2 and 3 before them, so the last is still locked. An id
// outside the sequence is unavailable.
bool egg_offer::is_available(int mini_id) {
    constexpr int offered = 3;
    int before = 0;                        // those that come first and aren't there yet
    for (int id : def_minis::minis_sequence()) {
        const bool owned = lib_database::get_minis_qty(id) > 0;
        if (id == mini_id) return owned || before < offered;
        before += !owned;
    }
    return false;
}

void egg_offer::show(engine::mortal& owner, int mini_id, std::string_view location) {
    if (tavrin_settings.debug && engine::scenes::variable("debug_mini_click_buys") == true) {
        lib_database::inc_minis_qty(mini_id);
        return engine::events::dispatch({"minis_update"});
    }
    // The place, 0 for none, is copied into the gain callback, so the egg goes to the incubator
    // found here.
    const int place = hatching_places::free_place();
    if (!place) return services::lib_popups.show_popup("minis_full", services::popup_params{.data = about(mini_id)});
    offer(owner, {.popup = "buy_mini", .video = "buy_mini_video", .price = def_constants.mini_price,
                  .data = about(mini_id), .item = "Buy mini egg", .event = "mini_buy_egg",
                  .details = {{"mini_name", def_minis::get_log_name(mini_id)}, {"location", location}},
                  .gain = [=] { hatching_places::place_egg(place, mini_id); },
                  .bought = [] { lib_ui::gotoScene_with_loading("scene_biologyroom"); }});
}

void egg_offer::show_locked(int mini_id) {
    engine::json data = about(mini_id);
    data["lock_x"] = -30, data["lock_y"] = 28;
    services::lib_popups.show_popup("mini_locked", services::popup_params{.data = std::move(data)});
}
