/*
 * Builds both faces of the tag, the video picture and the coin button, and lets session.video_ads
 * decide which one is visible. show_price sets both at once, so there is always exactly one to
 * see.
 */
#include "game/minigames/common/price_tag.hpp"

#include "game/frame/dirs_def.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/session.hpp"
#include "game/popups/buy_button.hpp"

price_tag::price_tag(int price) {
    add_item<engine::image>("button_video", *this, dirs_def::popups + "popup_button_video.png", 45, 30);
    add_item<buy_button>("button_coins", *this, price, 0.5f);
    // In the shop the player may have changed his mind about videos.
    economy::after_shop(*this, [this] { show_price(); });
    show_price();
}

void price_tag::show_price() {
    item("button_video")->visible = session.video_ads;
    item("button_coins")->visible = !session.video_ads;
}
