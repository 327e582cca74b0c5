/*
 * Sets up the popup at the end of a minigame: the medal for the score, the line about the record,
 * and an ad if one is due. In that case the buttons are hidden as soon as the popup is created.
 * They return on the ad's close event or on a timer, whichever comes first, and the first one
 * switches the other off.
 */
#include "game/popups/kinds/game_over.hpp"

#include "engine/display/text.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/popups/kinds/score_medal.hpp"
#include "game/ui/ui_effects.hpp"

namespace {

constexpr auto ad = "minigame_game_over_interstitial";

void show_buttons(popup& made, bool flag) {
    made.back_button_disabled = !flag;
    // Without this the timer would bounce the buttons a second time after the ad has closed early.
    made.cancel_timer("show_buttons");
    for (const char* name : {"button_home", "button_restart", "button_close"}) {
        auto* button = made.item(name);
        button->visible = flag;
        if (!flag) continue;
        // The bounce starts from almost nothing, so the buttons seem to grow out of a point.
        button->set_scale(0.0001f);
        ui_effects::bounce(*button, {.times = {100, 50, 50}, .scales = {1.1f, 0.95f, 1}});
    }
}

// The buttons come back after five seconds, whatever becomes of the ad.
void show_ad_first(popup& made) {
    // With no ad to come the buttons stay as they are, and no timer is started.
    if (!services::lib_ads.check_will_show_interstitial(ad)) return;
    show_buttons(made, false);
    const auto come_back = [&made] {
        engine::events::forget(made, "interstitialClose");
        show_buttons(made, true);
    };
    engine::events::listen(made, "interstitialClose", [come_back](const engine::event&) { come_back(); });
    made.create_timer("show_ad", 1000, [] { services::lib_ads.show_interstitial(ad); });
    made.create_timer("show_buttons", 5000, come_back);
}

}  // namespace

bool game_over(popup& made) {
    const int score = made.params.data.value("score", 0), highscore = made.params.data.value("highscore", 0);
    made.def.scene = made.params.data.value("scene", "scene_hall");
    made.add_picture = [&made, score] {
        made.skip(5);
        made.place(made.add_item<score_medal>("icon", made.content, score));
        made.skip(6);
    };
    made.add_details = [&made, score, highscore] {
        // A score that only equals the highscore is no new record: 120 against 120 shows the old
        // one.
        const std::string record = score > highscore
            ? utils::get_text("new_highscore", "game")
            : utils::get_text("highscore", "game", highscore);
        made.add_words("highscore", record, {popup_looks::title.size, popup_looks::text.tint});
    };
    // The buttons are looked up by name, so this waits until the popup has been created.
    made.on_create = [&made] { show_ad_first(made); };
    return true;
}
