/*
 * Runs a card through its cycle: touch, popup, video, payment, next reward. on_touch() turns a tap
 * into press(), which opens the popup; the popup's callback greys the card and starts the video,
 * with pay() handed along to give the coins. The sum on the card, kept in reward_, is also the one
 * offered in the popup and paid out, so it changes only through show_reward(). How far the reward
 * has sunk is kept in the session and outlives the card.
 */
#include "game/collections/coin_shop/shop_pack.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "game/collections/coin_shop/coin_shop_game.hpp"
#include "game/frame/application.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/waits.hpp"
#include "game/popups/image_button.hpp"
#include "game/popups/lib_popups.hpp"

using engine::touch_phase;

namespace {

constexpr auto video = "shop_video";

// Where the build says so, the videos of a day pay a coin less each, down to two.
int todays_reward(int full) {
    constexpr double day = 86400;
    // The day is 86400 seconds counted from the last video that paid in full, not from midnight,
    // since keep_next_reward() sets the time only then. Without a stored time the reward is full.
    if (!def_constants.decrease_shop_video_reward || !session.last_video_time) return full;
    const bool today = !waits::have_passed(day, double(*session.last_video_time));
    return today ? session.video_reward_amount.value_or(full) : full;
}

// What the next video pays; the day begins with one that pays in full.
int keep_next_reward(int paid, int full) {
    if (!def_constants.decrease_shop_video_reward) return paid;
    if (paid == full) session.last_video_time = engine::clock::calendar();
    // With a full reward of 5, one card's videos pay 5, 4, 3, 2, 2 and so on.
    session.video_reward_amount = std::max(paid - 1, 2);
    utils::saveSession();
    return *session.video_reward_amount;
}

image_button_params free_button() {
    const auto face = [](const char* look) {
        const auto slice = [look](const char* name) { return image_def{.image = coin_shop::pictures + name + look}; };
        return button_face{.left = slice("price1"), .middle = slice("price2")};
    };
    return {.defaultFile = face(".png"), .overFile = face("_active.png"), .min_width = 28,
            .label = utils::get_text("free", "shop"), .label_params = {.y_offset = -2, .max_width = 90},
            .no_touch = true, .y = 90};
}

}  // namespace

shop_pack::shop_pack(coin_shop_game& shop, const engine::json& row)
    : shop_(shop), full_reward_(row.value("reward", def_constants.shop_video_reward_amount)) {
    add_item<engine::image>("bg", *this, coin_shop::pictures + row.at("image").get<std::string>());
    add_words(utils::get_text(row.at("text").get<std::string>(), "shop"));
    button_ = add_item<image_button>("button", *this, free_button());
    // Needs the title and the coin icon, which add_words() has made.
    show_reward(todays_reward(full_reward_));
    set_spent(!lib_popups::is_video_ready(video));
    touch = [this](const engine::touch_event& e) { return on_touch(e); };
    engine::events::listen(*this, "rewarded_video_event", [this](const engine::event& e) {
        if (e.fields.value("action", "") == "preload" && e.fields.value("success", false)) set_spent(false);
    });
}

void shop_pack::add_words(const std::string& text) {
    auto& title = add_group("title");
    title.y = 25;
    add_item<engine::text>("title", title, "", engine::text_style{.size = 14});
    add_item<engine::image>("icon", title, "images/ui/popups/popups_coin.png", 13.f, 13.f);
    auto& words = add_item<engine::text>("text", *this, text, engine::text_style{.size = 10});
    words.anchor_y = 0, words.y = 37;
    words.fit(110);
}

void shop_pack::show_reward(int coins) {
    constexpr float between = 3, widest = 92.6f;
    reward_ = coins;
    auto& number = *item<engine::text>("title");
    auto& coin = *item<engine::image>("icon");
    number.set(std::to_string(coins));
    // Centres number and coin as a pair about 0. With a number 20 wide and the coin 13, the
    // number's middle is at -8 and the coin's at 11.5, so the pair reaches from -18 to 18 with a
    // gap of 3.
    number.x = -(coin.w + between) / 2, coin.x = (number.width() + between) / 2;
    lib_popups::set_max_width(*groups["title"], widest);
}

void shop_pack::set_spent(bool flag) {
    // exchange() gives the old value, so repeated news of a ready video doesn't touch the colours
    // again.
    if (std::exchange(is_spent_, flag) != flag) lib_popups::set_grayscale(*this, flag);
}

bool shop_pack::on_touch(const engine::touch_event& e) {
    if (e.phase == touch_phase::began) {
        if (is_spent_ || application::interface_blocked()) return true;
        // Remembered from where the finger came down, so a touch that began elsewhere on the card
        // doesn't press the button by moving onto it.
        is_button_held_ = lib_popups::is_within_bounds(*button_, e);
    }
    if (!is_held(e)) return true;
    const bool slides = lets_scroll(e);
    button_->set_state(!slides && is_pressing(e) && is_button_held_);
    // A tap beside the button works too, and then the whole card bounces. The cast gives both
    // branches one type.
    if (is_tap(e)) press(is_button_held_ ? *button_ : static_cast<game_object&>(*this));
    return true;
}

void shop_pack::press(game_object& touched) {
    sounds::buttonSound();
    lib_popups::bounce(touched, [this] {
        lib_popups::show_popup("watch_video", {.video_name = video, .reward = reward_, .owner = *this, .video_callback = [this] {
            // Grey before the video starts; a later event of a successful preload brings the card
            // back.
            set_spent(true);
            economy::watch_video(*this, video, [this] { pay(); });
        }});
    });
}

void shop_pack::pay() {
    // Kept aside, because show_reward() overwrites reward_ before the log is written.
    const int paid = reward_;
    const char* item = "Shop coins";
    lib_database::inc_data("stats", "coins", paid, {.instant_save = true});
    show_reward(keep_next_reward(paid, full_reward_));
    utils::logEvent("rewarded_video", {{"video_kind", item}, {"shop_reward", item + (" " + std::to_string(paid))}});
    economy::log_spending("video", 1, item);
}
