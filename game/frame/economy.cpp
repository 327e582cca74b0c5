/*
 * Pays out coins for play, takes them for purchases, and grants rewards for watched videos. Play
 * earns fractions: whole coins go to the player's account and the rest waits in the stats for the
 * next time. A purchase either succeeds at once or leads to the popup for lack of coins. A video's
 * result comes later as an event, and counts only while the one who asked still lives.
 */
#include "game/frame/economy.hpp"

#include "engine/events.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/services/ui.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"

namespace economy {

namespace {

constexpr auto video_event = "rewarded_video_event";

// One video runs at a time, and who asked last is paid for it: the end of an earlier one may never have been told.
engine::ref<engine::mortal> asker;

// Holds the video listener in place of the asker, so that it can be dropped on its own without
// touching what the asker listens to.
engine::mortal& waiting() {
    static engine::mortal only;
    return only;
}

}  // namespace

void earn(double progress, bool in_minigame) {
    // Told even when the multiplier leaves nothing to earn.
    engine::events::dispatch({"coins_progress", {{"progress", progress}, {"minigame", in_minigame}}});
    const float earned = float(progress) * def_constants.coins_progress_multiplier;
    if (earned <= 0) return;
    // With 0.75 kept and 0.5 earned this is 1.25: one coin is paid and 0.25 kept. The parameter
    // hides the function `progress`, hence the namespace.
    const float all = economy::progress() + earned;
    const int coins = int(all);
    // The flying coins redraw the number.
    if (coins > 0) lib_database::inc_data("stats", "coins", coins, {.skip_event = true});
    lib_database::set_stats_data("coins_progress", all - float(coins), {.skip_autosave = true});
    services::coin_counter.show_earned(coins);
}

float progress() {
    const auto kept = lib_database::get_stats_data("coins_progress");
    // Anything but a number, as before the first earning, counts as nothing kept.
    return kept.is_number() ? kept.get<float>() : 0;
}

bool buy(std::string_view account, int price, std::string_view item, const std::function<void()>& gain,
         const std::function<void()>& told) {
    const bool paid = lib_database::buy(price, gain);
    // `told` is given for the popup as well as for the shop. After a successful purchase it isn't
    // called here; `gain` is what the buyer gets.
    const services::popup_params notice{.close_callback = told, .shop_closed = told};
    if (paid) sounds::play_sound("buy_coins_button"), log_spending(account, price, item);
    else services::lib_popups.show_popup("out_of_coins", notice);
    return paid;
}

bool watch_video(engine::mortal& owner, const std::string& video, std::function<void()> reward,
                 std::function<void()> failed) {
    forget_video(owner);
    const auto& ads = services::lib_ads;
    // Nothing is listened for in this case, so neither callback will run; the caller learns it
    // from the false.
    if (!session.video_ads || !ads.is_video_ready(video, false)) return services::lib_popups.video_not_ready(), false;
    asker = owner;
    // Set up before the video is shown, so that its end can't be missed.
    engine::events::listen(waiting(), video_event, [reward = std::move(reward), failed = std::move(failed)]
                          (const engine::event& event) {
        // Other stages of the video leave the listener in place.
        if (event.fields.value("action", "") != "playback_ended") return;
        engine::events::forget(waiting(), video_event);
        if (!asker) return;
        if (event.fields.value("success", false)) reward();
        else if (failed) failed();
    });
    ads.show_video(video);
    return true;
}

void forget_video(const engine::mortal& owner) {
    // Only the latest asker can cancel; for others this does nothing.
    if (asker == &owner) engine::events::forget(waiting(), video_event);
}

void after_shop(engine::mortal& owner, std::function<void()> then) {
    engine::events::listen(owner, "scene_shop_event", [then = std::move(then)](const engine::event& event) {
        // Reacts as the shop begins to close; its other phases are passed over.
        if (event.fields.value("phase", "") == "will_close") then();
    });
}

void log_spending(std::string_view account, int amount, std::string_view item) {
    utils::logEvent("spend_virtual_currency",
                    {{"virtual_currency_name", account}, {"value", amount}, {"item_name", item}});
}

}  // namespace economy
