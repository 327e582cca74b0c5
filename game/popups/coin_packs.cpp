/*
 * Checks session and settings first, and reads the packs from the data file only when the shop is
 * on and videos are available.
 */
#include "game/popups/coin_packs.hpp"

#include "engine/files.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"

engine::json coin_packs::on_sale() {
    const bool has_videos = session.video_ads && (tavrin_settings.showAds || tavrin_settings.force_show_rewarded);
    if (tavrin_settings.shop_disabled || !has_videos) return engine::json::array();
    return engine::files::data("data/coin_shop.json").at("packs");
}
