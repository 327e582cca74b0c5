/*
 * Builds the button from a background, the price and a coin, all sized by one `scale`, and centres
 * price and coin together as one row.
 */
#include "game/popups/buy_button.hpp"

#include "engine/display/text.hpp"
#include "game/popups/popup_looks.hpp"

buy_button::buy_button(int coins, float scale) : price(coins) {
    name = "button_buy";
    constexpr auto background = "images/ui/popups/popup_button_price.png";
    add_item<engine::image>("background", add_layer("back"), background, 90 * scale, 44 * scale);
    auto& front = add_layer("front");
    auto& number = add_item<engine::text>("price", front, std::to_string(price),
                                          engine::text_style{.size = popup_looks::price.size * scale});
    number.fit(40 * scale);
    // Measured after `fit`, with the number's scale included. At scale 1 a number 30 wide makes a
    // row of 53: it starts at -26.5, with the number's middle at -11.5 and the coin's at 17.5.
    const float coin_size = 18 * scale, between = 5 * scale, width = number.width() * number.x_scale;
    auto& coin = add_item<engine::image>("coin", front, "images/ui/popups/popups_coin.png", coin_size, coin_size);
    const float left = -(width + between + coin_size) / 2;
    number.x = left + width / 2;
    coin.x = -left - coin_size / 2;
    number.y = coin.y = -2.5f * scale;
}

buy_button& lib_popups::new_buy_button(engine::group& in, int price, float scale) {
    return in.add<buy_button>(price, scale);
}
