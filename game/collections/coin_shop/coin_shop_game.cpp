/*
 * Lays out the shop as a backdrop, a horizontal strip of cards and a fixed frame on top, then
 * rolls the strip in. The frame is built first because the last step looks up its close button;
 * the strip must be filled before it can be set to its far end. The constructor leaves the
 * interface blocked, so nothing reacts until `enable(true)` is called.
 */
#include "game/collections/coin_shop/coin_shop_game.hpp"

#include <cmath>

#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/collections/coin_shop/shop_pack.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/application.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/popups/coin_packs.hpp"
#include "game/popups/coin_plate.hpp"
#include "game/ui/round_button.hpp"
#include "game/ui/sleeper.hpp"

namespace {
constexpr float awning = 71, sign_y = 36, buttons_y = 28;  // from the upper edge
constexpr float gap = 10;                                  // between cards, and beside the first and the last
}  // namespace

coin_shop_game::coin_shop_game() {
    for (const char* layer : {"back", "middle", "front"}) add_layer(layer);
    add_frame();
    add_strip();
    show_strip();
    enable(false);
}

void coin_shop_game::add_frame() {
    constexpr float tile = 128;
    const auto screen = engine::screen::play_area();
    const auto centre = screen.centre();
    auto& background = add_item<screen_cover>("background", *layer("back"));
    background.set_picture(coin_shop::pictures + "shop_pattern.png");
    // Scales are shares of the screen: a tile of 128 on a width of 1024 gives 0.125.
    background.tiled = {.x_scale = tile / screen.width(), .y_scale = tile / screen.height()};
    // Reports each touch as handled, so that it does not go on to what lies beneath.
    background.touch = [](const engine::touch_event&) { return true; };

    auto& front = *layer("front");
    auto& top = add_item<engine::image>("top", front, coin_shop::pictures + "top.png");
    top.x = centre.x, top.y = screen.y_min + awning / 2;
    auto& logo = add_item<engine::image>("logo", front, coin_shop::pictures + "shop_sign.png");
    logo.x = centre.x, logo.y = screen.y_min + sign_y;

    auto& close = add_item<round_button>("button_close", front, button_params{.icon = "x"});
    // Keeps clear of the screen's unsafe edge: with x_max 1000, an offset of 30 and a width of 60
    // its middle is at 930. The coin counter is placed from it, so it comes first.
    close.x = screen.x_max - utils::get_safe_offset() - 10 - close.params.width / 2;
    close.y = screen.y_min + buttons_y;
    close.params.callback = [this](round_button&) {
        // Blocked before the overlay slides away, so that a second press does not close it again.
        enable(false);
        engine::scenes::hide_overlay("slideUp");
        services::lib_ads.show_exit_shop_ad();
    };
    auto& coins = add_item<coin_plate>("coin_counter", front, coin_shop::pictures);
    coins.x = close.x - close.params.width / 2 - 2, coins.y = close.y;
}

void coin_shop_game::add_strip() {
    const auto screen = engine::screen::play_area();
    const float height = screen.height() - awning;
    strip_ = add_item<engine::scroll_view>("shop_scroll", *layer("middle"), engine::scroll_view_params{
        .width = screen.width(), .height = height, .horizontal = true, .vertical = false});
    strip_->x = screen.centre().x, strip_->y = screen.y_max - height / 2 - 2;
    // Without packs a sleeper fills the strip, whose content is then just as wide as the screen
    // and has nowhere to scroll.
    if (const engine::json packs = coin_packs::on_sale(); !packs.empty()) return add_cards(packs);
    strip_->content_width = screen.width();
    add_item<sleeper>("no_packs", strip_->content(), coin_shop::pictures + "no_packs.png",
                      engine::point{screen.width() / 2, height / 2});
}

// Few of them stand in the middle.
void coin_shop_game::add_cards(const engine::json& packs) {
    auto& cards = strip_->content().add<engine::group>();
    float x = 0;
    for (const auto& row : packs) {
        auto& card = add_item<shop_pack>(row.at("name").get<std::string>(), cards, *this, row);
        card.x = x + card.width() / 2, card.y = strip_->bounds().height() / 2;
        x += card.width() + gap;
    }
    // The loop leaves a gap behind the last card, taken off here; the list must not be empty.
    const float width = x - gap, screen = engine::screen::play_area().width();
    // Without a safe offset on a screen of 1000, three cards of 200 are 620 wide and start at 190;
    // six are 1250 wide, start at 10 and make the content 1270.
    cards.x = std::max(gap + utils::get_safe_offset(), (screen - width) / 2);
    strip_->content_width = width + 2 * cards.x;
}

// The cards roll by, from the last one to the first.
void coin_shop_game::show_strip() {
    strip_->locked = true;                 // until then it stays at its end
    // Content of 1270 on a screen of 1000 starts at -270, with the last card in view; if all cards
    // fit, this is 0 and nothing rolls.
    strip_->content().x = engine::screen::play_area().width() - strip_->content_width;
    create_timer("show", 100, [this] {
        play_sound("shop_win_show");
        strip_->locked = false;
        strip_->scroll_to({}, 1000);
    });
    // Set when the roll is due to end, 100 + 1000 ms, so that the roll itself makes no sound of
    // sliding.
    create_timer("shown", 1100, [this] { strip_->on_scroll = [this] { sound_of_sliding(); }; });
}

void coin_shop_game::sound_of_sliding() {
    constexpr float way = 150;
    const float now = strip_->content().x;
    // Measured from where it last sounded, in either direction, so short moves add up until they
    // pass 150 points.
    if (std::abs(now - sounded_at_) <= way) return;
    sounded_at_ = now;
    sounds::play_sound("shop_navigate");
}

// Blocks or frees the whole overlay and its close button together.
void coin_shop_game::enable(bool flag) {
    application::block_interface(*this, !flag);
    item<round_button>("button_close")->disable(!flag);
}

void coin_shop_game::press_close_button() { item<round_button>("button_close")->press(); }
