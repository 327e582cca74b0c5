/*
 * Shows a fraction as the vertical scale of a picture and plays whole coins as a chain of fillings
 * and bursts. set_progress() stores the target, then jumps to it, rises to it or starts the chain.
 * In the chain fill_up() leads to burst(), which calls fill_up() again for the next coin or ends
 * with rise(). All these movements share the transition "fill", and fill_up_ keeps new calls from
 * breaking into a running chain.
 */
#include "game/ui/coin_basket.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"

namespace {

constexpr float empty = 0.0001f;             // a scale of 0 would have no way back

// The power of 0.4 gives short ways relatively more time: the whole height takes 1500 ms, a tenth
// of it still about 600.
double rise_time(float from, float to) { return std::pow(std::abs(from - to), 0.4) * 1500; }

void preset(std::string_view name, const services::preset_options& options) {
    services::lib_particles.preset(name, options);
}

}  // namespace

coin_basket::coin_basket(button_params options) : round_button(std::move(options)) {
    name = "plus_button";
    const float scale = params.scale;
    const auto add_picture = [&](const char* item, const char* layer, const char* file, float w, float h) -> auto& {
        return add_item<engine::image>(item, add_layer(layer), dirs_def::buttons + file, w * scale, h * scale);
    };
    add_picture("bg", "back", "plus_bg.png", 38, 38);
    fill_ = add_picture("fill", "fill", "plus_fill.png", 32, 30);
    // Anchored at its foot, so that scaling moves only the upper edge.
    fill_->anchor_y = 1, fill_->y = fill_->h / 2;
    fill_->y_scale = empty;
    layers["fill"]->y = -0.9f;
    layers["fill"]->mask.picture = dirs_def::buttons + "plus_mask.png";
    if (!tavrin_settings.shop_disabled) add_picture("fg", "front", "store.png", 38, 38);
    add_picture("overlay", "front", "plus_overlay.png", 38, 38);
    button_width = 38 * params.scale;
}

void coin_basket::set_progress(float progress, bool instant, int coins) {
    progress_ = std::max(empty, progress);
    // Only the first call sets this, which gives log_earn_time() a value to start from; later that
    // method resets it itself.
    if (!start_progress_) start_progress_ = progress_;
    if (fill_up_) return;                    // it goes on to the new fraction by itself
    cancel_transition("fill");
    if (instant) {
        fill_->y_scale = progress_;
    } else if (coins > 0) {
        log_earn_time(coins);
        fill_up(coins);
    } else {
        rise();
    }
}

void coin_basket::rise() {
    const double time = rise_time(fill_->y_scale, progress_);
    // A way of more than 0.1 takes at least about 597 ms, so 250 ms less is still positive. The
    // trail arrives that much before the fill and ends in sparkles; a shorter way gets just the
    // sparkles.
    if (std::abs(fill_->y_scale - progress_) > 0.1f) particles_follow(progress_, time - 250, true);
    else sparkle(progress_);
    create_transition("fill", *fill_, {.y_scale = progress_, .time = time});
}

// `coins` counts the one that leaves now: with 3, the hook gets 2, 1 and 0 in turn, each as a
// filling begins. From empty a filling takes 0.3 of 1500, that is 450 ms.
void coin_basket::fill_up(int coins) {
    fill_up_ = true;
    collect_coin(coins - 1);
    const double time = rise_time(fill_->y_scale, 1) * 0.3;
    particles_follow(1, time, false);
    create_transition("fill", *fill_, {.y_scale = 1, .time = time, .on_complete = [this, coins] { burst(coins); }});
}

void coin_basket::burst(int coins) {
    sounds::play_sound("fill_basket_explode");
    preset("small_stars", {.play = true, .y = fill_->y - fill_->h / 2, .group = *this});
    create_transition("fill", *fill_, {.alpha = 0, .time = 100, .on_complete = [this, coins] {
        fill_->alpha = 1, fill_->y_scale = empty;
        // Cleared before the next step; if that is rise(), set_progress() may steer the fill
        // again. rise() reads progress_ only now, so it goes to the newest fraction.
        fill_up_ = false;
        if (coins > 1) fill_up(coins - 1);
        else rise();
    }});
}

// The fill's y is its foot: at a height of 30 that is 15, so level 0.5 gives 0, the middle.
float coin_basket::level_y(float level) const { return fill_->y - fill_->h * level; }

void coin_basket::sparkle(float level) {
    preset("coins_progress_particles", {.play = true, .y = level_y(level), .group = *this});
}

// A trail of sparkles follows an unseen point up the basket.
void coin_basket::particles_follow(float target, double time, bool burst) {
    auto* point = item("follow_particles");
    if (!point) point = &add_item<engine::group>("follow_particles", *this);
    point->y = level_y(fill_->y_scale);
    create_transition("follow_particles", *point, {.y = level_y(target), .time = time,
                                                   .on_complete = [=, this] { if (burst) sparkle(target); }});
    preset("coins_progress_follow_particles", {.play = true, .group = *this, .target = *point, .duration = time});
}

// The time since the last coin is shared out among the coins that were earned in it and the fraction that is left.
void coin_basket::log_earn_time(int coins) {
    const double now = engine::clock::game_ms(), elapsed = now - last_coin_time_;
    // Began at 0.25, two coins, 0.25 left: parts is 1.75 and the whole 2. If 120 s went by, a coin
    // took 60 s. progress_ is never below `empty`, so the divisor stays above 0.
    const double parts = 1 - *start_progress_ + (coins - 1), a_coin = elapsed / (parts + progress_);
    const long seconds = std::lround(a_coin / 1000), minutes = std::lround(a_coin / 60000);
    if (elapsed > 0)
        utils::logEvent("earn_coin", {{"time", {{"value", seconds}, {"kind", "integer"}}},
                                      {"minutes", {{"value", std::to_string(minutes)}, {"kind", "string"}}}});
    start_progress_ = 0.f;
    // Dates the new coin back by the time its fraction took: in the example 120 - 60 * 1.75 = 15 s
    // before now.
    last_coin_time_ = now - (elapsed - a_coin * parts);
}
