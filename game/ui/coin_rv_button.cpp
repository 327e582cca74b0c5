/*
 * Offers coins for watching a video, and is visible only while one is ready. check_ready()
 * compares that with what is shown and starts or stops the glow and the twinkling. A watched video
 * leads to pay_reward(), which books the coins first and then sends them off one by one. From then
 * until coins_arrived() is called, cant_show_ keeps the button hidden, whatever the video events
 * say.
 */
#include "game/ui/coin_rv_button.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/utils.hpp"

namespace {

constexpr auto video = "coin_rv_button";
constexpr engine::point shines[] = {{-5, -3}, {-11, 3}, {1, 6}, {-3, 2.5f}, {-4, 10}};

// The base gets no touch of its own, since the constructor gives one to the fill picture alone.
button_params without_touch(button_params params) {
    params.no_touch = true;
    return params;
}

}  // namespace

coin_rv_button::coin_rv_button(button_params options) : round_button(without_touch(std::move(options))) {
    name = video;
    auto& back = add_layer("back");
    back.x_scale = 0.75f, back.y_scale = 0.65f, back.rotation = -33;
    auto& spin = add_item<engine::image>("spin", back, dirs_def::effects + "shine.png", 120.f, 120.f);
    spin.alpha = 0.2f, spin.blend = engine::blend_mode::add;

    auto& fill = add_item<engine::image>("fill", add_layer("fill"), dirs_def::buttons + "coin_button_1.png");
    fill.touch = [this](const engine::touch_event& e) { return on_touch(e); };  // not the glow around it

    auto& front = add_layer("front");
    int id = 0;
    for (auto place : shines) {
        // twinkle() builds the same names, shine_1 to shine_5, from its random number.
        const std::string shine_name = "shine_" + std::to_string(++id);
        auto& shine = add_item<engine::image>(shine_name, front, dirs_def::buttons + "button_shine.png");
        shine.x = place.x, shine.y = place.y;
        shine.alpha = 0, shine.blend = engine::blend_mode::add;
    }
    // Hidden at first, so that a ready video counts as a change in check_ready() and sets off
    // bounce and animation.
    visible = false;
    engine::events::listen(*this, "rewarded_video_event", [this](const engine::event&) { check_ready(); });
    check_ready();
}

void coin_rv_button::show_video() {
    // The button stays if watch_video() returns false.
    if (economy::watch_video(*this, video, [this] { pay_reward(); })) visible = false;
}

void coin_rv_button::pay_reward() {
    cant_show_ = true, visible = false;      // not under its own flying coins
    const int reward = def_constants.shop_video_reward_amount;
    utils::print_debug("LIB UI", "WON REWARD:", reward);
    // Saved before the first coin flies, so the reward doesn't depend on the animation being
    // finished.
    lib_database::inc_data("stats", "coins", reward,
                           {.instant_save = true, .skip_event = true});  // the flying coins redraw the counter
    // A reward of 3 sends coins with 2, 1 and 0 remaining after 0, 150 and 300 ms. Each timer has
    // its own name, so they run side by side.
    for (int left = reward - 1, delay = 0; left >= 0; --left, delay += 150)
        create_timer("coin_animation_" + std::to_string(left), delay, [=, this] { collect_coin(left); });
    const char* item = "Button coins";
    utils::logEvent("rewarded_video", {{"video_kind", item}});
    economy::log_spending("video", 1, item);
}

void coin_rv_button::coins_arrived() {
    cant_show_ = false;
    check_ready();
}

void coin_rv_button::check_ready() {
    if (cant_show_) return;
    const bool ready = services::lib_popups.is_video_ready(video);
    // `visible` still holds the old state here and is set last: the bounce plays only on
    // appearing, and a repeated event doesn't restart the animation.
    if (ready && !visible) {
        set_scale(0.1f);
        create_transition("bounce", *this,
                          {.x_scale = 1, .y_scale = 1, .time = 400, .shape = engine::easings::out_bounce});
    }
    if (ready != visible) animate(ready);
    visible = ready;
}

void coin_rv_button::animate(bool flag) {
    // Cancelled when starting, too: the button can be hidden without animate(false), and the old
    // run would still be going.
    cancel_transition("spin"), cancel_timer("animate_shines");
    if (!flag) return;
    create_transition("spin", *item("spin"), {.rotation = 360, .time = 10000, .iterations = 0, .relative = true});
    create_timer("animate_shines", 500, [this] { twinkle(); }, 0);
}

void coin_rv_button::twinkle() {
    // Each call draws the pause before the next, 600 to 1000 ms.
    timers["animate_shines"].set_interval(100 * engine::random_int(6, 10));
    last_shine_id_ = utils::different_random(std::size(shines), last_shine_id_);
    const std::string name = "shine_" + std::to_string(last_shine_id_);
    auto& shine = *item(name);
    shine.set_scale(0.5f);
    const auto fade = [this, name, &shine] {
        create_transition(name, shine, {.alpha = 0, .x_scale = 0.8f, .y_scale = 0.8f, .time = 1000});
    };
    // A shine takes 500 ms to appear and 1000 to fade, longer than the pause, so several overlap;
    // each therefore has a transition under its own name.
    create_transition(name, shine, {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 500, .on_complete = fade});
}
