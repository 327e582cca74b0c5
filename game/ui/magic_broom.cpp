/*
 * Describes the broom for the general `offer`: gaining it runs the clean callback of the hud, and
 * buying it logs the spending.
 */
#include "game/ui/magic_broom.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/purchase.hpp"
#include "game/ui/heads_up_display.hpp"

void magic_broom::offer(heads_up_display& hud, const std::string& location) {
    const std::string& room = hud.params.room;
    ::offer(hud, {.popup = "magic_broom", .video = "magic_broom_video", .price = def_constants.magic_broom_coins_price,
                  .item = "Magic broom", .video_details = {{"location", "Magic broom " + room}},
                  .gain = [&hud] { hud.params.clean_callback(); },
                  .bought = [room, location](std::string_view currency) {
                      // Coins spent with a location given are logged under it; another currency,
                      // or no location, is logged under the room.
                      const bool by_closet = currency == "coins" && !location.empty();
                      economy::log_spending("magic_broom", 1, by_closet ? location : room);
                  }});
}
