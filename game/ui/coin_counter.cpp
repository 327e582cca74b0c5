/*
 * Draws the number of coins in a frame that grows with it, and lets coins fly to it from the
 * basket or from a video button. Earned coins go through show_earned() to the basket, which calls
 * collect_coin() for each as it fills; coins from a video come to collect_coin() directly. From
 * there fly() moves the coin in two steps, and land() removes it and updates the number. The
 * number shown can therefore lag behind the database, which is already ahead by the coins in the
 * air. An "update_coins" event sets it at once, without a flight.
 */
#include "game/ui/coin_counter.hpp"

#include <cmath>
#include <numbers>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_loading_screen.hpp"
#include "game/ui/ui_effects.hpp"

using namespace engine::easings;

namespace {
constexpr float digits_size = 25;  // of up to three
}

coin_counter::coin_counter() {
    // The order counts: the coins' layer comes between those of the wallet's back and front, so
    // that coins seem to come out of it.
    for (const char* layer : {"back", "front", "before_coins", "coins", "after_coins"}) add_layer(layer);
    build_frame();
    button_params basket{.no_touch = tavrin_settings.shop_disabled};
    basket.callback = [] { services::lib_popups.button_handler("button_shop"); };
    basket_ = add_item<coin_basket>("plus_button", *this, basket);
    if (tavrin_settings.shop_disabled)
        layers["back"]->touch = basket_->touch = [this](const engine::touch_event& e) { return shake_basket(e); };
    else layers["back"]->touch = [this](const engine::touch_event& e) { return open_shop(e); };
    basket_->collect_coin = [this](int remaining) { collect_coin(remaining); };

    // No number has 0 digits, so the frame takes the measured width this first time.
    fix_pos(0, lib_database::coins());
    // The fraction from before is put there at once, with no rise and no coin.
    if (const float progress = economy::progress(); progress > 0) basket_->set_progress(progress, true);
    engine::events::listen(*this, "interface_event", [this](const engine::event& e) {
        if (e.fields.value("action", "") == "update_coins") show_coins(e.fields.value("value", lib_database::coins()));
    });
}

// The three pieces are placed by their right ends: the counter grows to the left.
void coin_counter::build_frame() {
    auto add_piece = [this](const char* name, const char* file) -> auto& {
        auto& piece = add_item<engine::image>(name, *layers["back"], dirs_def::buttons + file);
        piece.anchor_x = 1;
        return piece;
    };
    auto& right = add_piece("right", "coin_counter_right.png");
    // The right piece ends at 0, so the middle one ends where that begins; fix_pos() places the
    // left one, once the width is known.
    add_piece("middle", "coin_counter_middle.png").x = -right.w;
    add_piece("left", "coin_counter_left.png");

    text_ = add_item<engine::text>("text", *layers["front"], std::to_string(lib_database::coins()),
                                   engine::text_style{.size = digits_size, .tint = utils::rgb2lua(193, 111, 41)});
    text_->y = -4;
    add_item<engine::image>("wallet_back", *layers["before_coins"], dirs_def::buttons + "wallet_back.png").alpha = 0;
    add_item<engine::image>("wallet_front", *layers["after_coins"], dirs_def::buttons + "wallet_front.png").alpha = 0;
}

// The frame keeps its width while the number of digits stays the same, so it doesn't twitch while coins come in.
void coin_counter::fix_pos(std::size_t old_length, int value) {
    // Longer numbers get smaller digits: 999 is set in 25, 1000 in 22, 10000 in 18. The size must
    // be set before the width is measured.
    text_->set_size(value >= 10000 ? 18 : value >= 1000 ? 22 : digits_size);
    auto &middle = *item<engine::image>("middle"), &left = *item<engine::image>("left");
    const float width = std::max(text_->width(), 20.f) + 2;
    // With as many digits as before the frame may widen but not shrink; with more or fewer it
    // takes the new width. The least is 20 + 2 = 22.
    middle.w = old_length == text_->content().size() ? std::max(width, middle.w) : width;
    left.x = middle.x - middle.w;
    text_->x = middle.x - middle.w / 2;
    basket_->x = left.x - 20;
}

void coin_counter::show_coins(int value) {
    // Taken before the text changes, or fix_pos() would find the lengths equal each time.
    const std::size_t old_length = text_->content().size();
    text_->set(std::to_string(value));
    fix_pos(old_length, value);
}

void coin_counter::show_earned(int coins) {
    // The progress is read when this runs, not when it is handed over.
    const auto fill = [this, coins] { basket_->set_progress(economy::progress(), false, coins); };
    lib_loading_screen::when_gone(*basket_, fill);
}

void coin_counter::shake_coins() {
    create_transition("shake_coins", *text_, {.x_scale = 0.9f, .y_scale = 0.9f, .time = 25, .shape = out_sine,
        .on_complete = [this] {
            create_transition("shake_coins", *text_, {.x_scale = 1, .y_scale = 1, .time = 750, .shape = out_elastic});
        }});
}

void coin_counter::collect_coin(int remaining, bool from_video) {
    // A reference into the map: what is stored through it after the first coin is handed to
    // add_image() for the next.
    auto& sheet = sprites["coin"];
    const image_def def{.sprite_data = "images/ui/coin_sprite.json", .image = dirs_def::ui + "coin_sprite.png",
                        .no_autoplay = true, .x = basket_->x, .y = basket_->y, .scale = 0.35f};
    auto& coin = dynamic_cast<engine::sprite&>(add_image(def, *layers["coins"], sheet));
    sheet = coin.sheet();
    // Coins that fly together start on different frames and don't look like copies.
    coin.set_frame(engine::random_int(1, coin.frame_count()));
    // The running number gives each coin an entry of its own while several are in the air.
    items["coin_" + std::to_string(++coins_flown_)] = coin;
    // If the video button is gone, the coin starts at the basket like any other.
    from_video = from_video && video_button;
    if (from_video) {
        const auto place = to_local(video_button->to_content({}));
        coin.x = place.x, coin.y = place.y;
        show_wallet(place);
    }
    fly(coin, remaining, from_video);
}

void coin_counter::show_wallet(engine::point place) {
    for (const char* name : {"wallet_back", "wallet_front"}) {
        auto& wallet = *item(name);
        wallet.x = place.x, wallet.y = place.y, wallet.alpha = 1;
        // 500 ms of waiting and 250 of fading make 750, the time of the timer below: the hook is
        // called when the wallet has faded.
        create_transition(name, wallet, {.alpha = 0, .time = 250, .delay = 500, .shape = out_sine});
    }
    create_timer("wallet", 750, [this] { video_coins_arrived(); });
}

// It hops out, waits a moment and flies to the number.
void coin_counter::fly(engine::sprite& coin, int remaining, bool from_video) {
    struct hop {
        float distance, angle;               // degrees; 0 is downwards
    };
    static constexpr hop from_wallet[] = {{20, -45}, {32, -65}, {22, -79}};  // the last coin first
    hop way{float(engine::random_int(40, 50)), -30};
    // The last three coins of a payment, with 2, 1 and 0 remaining, fan out by this table; earlier
    // ones and those from the basket go 40 to 50 far at -30 degrees.
    if (from_video && remaining < int(std::size(from_wallet))) way = from_wallet[remaining];
    if (from_video) coin.to_back();
    const float angle = way.angle * std::numbers::pi_v<float> / 180;
    const double wait = from_video ? 150 : 250;
    // y grows downwards: a distance of 20 at -45 degrees moves the coin about 14 to the left and
    // 14 down.
    engine::start_transition(coin, {
        .x = coin.x + way.distance * std::sin(angle), .y = coin.y + way.distance * std::cos(angle),
        .x_scale = 0.7f, .y_scale = 0.7f, .time = 400, .shape = out_sine,
        .on_complete = [this, &coin, remaining, wait] {
            const auto landed = [=, this, &coin] { land(coin, remaining); };
            // The text's place is read after the hop, so the coin heads for where the number is by
            // then.
            engine::start_transition(coin, {.x = text_->x, .y = text_->y + 2, .time = 700, .delay = wait,
                                            .shape = in_out_sine, .on_complete = landed});
        },
    });
}

void coin_counter::land(engine::sprite& coin, int remaining) {
    coin.remove();
    // The coin's entry is empty once it has been removed; without this sweep the map would grow
    // with each coin.
    std::erase_if(items, [](auto& entry) { return !entry.second; });
    sounds::play_sound("get_coin");
    shake_coins();
    // With 105 in the database and 2 still to come it shows 103. The floor of 0 matters when less
    // is left than is on its way.
    show_coins(std::max(0, lib_database::coins() - remaining));  // those in the air don't count yet
}

// Without a shop that is all it does; the touch doesn't go through to the door behind either.
bool coin_counter::shake_basket(const engine::touch_event& e) {
    // One shake for each touch; its later phases are just taken.
    if (e.phase != engine::touch_phase::began) return true;
    sounds::play_sound("button_sound_empty");
    ui_effects::shake(*basket_, {.angle = 12, .time_min = 200, .loops = 3, .angle_decrease_factor = 0.3f});
    return true;
}

bool coin_counter::open_shop(const engine::touch_event& e) {
    const bool tapped = is_held(e) && is_tap(e);
    // The handler is looked for before the touch is switched off: without one no shop would open,
    // and nothing here switches it on again.
    if (!tapped || !services::lib_popups._button_handler.present()) return true;
    lib_interface::disable_touch(true);      // until the shop is there
    services::lib_popups._button_handler("button_shop");
    return true;
}
