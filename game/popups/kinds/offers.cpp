/*
 * Adapts offer popups before they are built: prices, video names, titles and which buttons remain,
 * with hooks for the parts drawn later. The minigame offer also runs a clock, and its end, a press
 * on a button and taps left over from the game all compete for it. Returning false means that the
 * popup is not to open.
 */
#include "game/popups/kinds/offers.hpp"

#include "engine/clock.hpp"
#include "engine/display/text.hpp"
#include "engine/tap_run.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/popups/filling_clock.hpp"
#include "game/popups/lib_popups.hpp"

namespace {

// When the time is up while a finger is on a button, that press still counts.
void end(popup& made) {
    // While a touch has the focus, this comes back at every step under the timer name "end", which
    // a button press can cancel.
    if (engine::touch::focus()) return made.create_timer("end", engine::step_ms, [&made] { end(made); });
    // Copied out first, since the popup and its params may be gone after the closing.
    const auto over = made.params.close_callback;
    lib_popups::close_at_once();
    if (over) over();
}

// Who still taps on as the window appears hasn't seen it yet: the clock waits for him, but not for ever.
void wait_for_taps(popup& made, filling_clock& clock) {
    constexpr double patience = 3000;
    // The run's number is noted at the start, so a later run of taps doesn't hold the clock; 3000
    // ms of game time is the limit even for the first.
    const auto waits = [run = engine::tap_run::number(), end = engine::clock::game_ms() + patience] {
        return engine::tap_run::goes_on() && engine::tap_run::number() == run && engine::clock::game_ms() < end;
    };
    made.create_timer("wait", engine::step_ms, [&clock, waits] { clock.pause(waits()); }, 0);
}

}  // namespace

bool offers::continue_minigame(popup& made) {
    auto& offer = made.params;
    if (offer.price == 0) offer.price = def_constants.continue_minigame_price;
    offer.video_name = "continue_minigame_video";
    // An offer the player can't use loses its button. With none left, the opener's close callback
    // is handed over to be called instead of a popup.
    if (offer.price > lib_database::coins()) std::erase(made.def.buttons, "buy");
    if (!lib_popups::is_video_ready(offer.video_name)) std::erase(made.def.buttons, "video");
    if (made.def.buttons.empty()) return made.instead = offer.close_callback, false;

    made.back_button_disabled = true;
    made.add_picture = [&made] {
        auto& clock = made.add_item<filling_clock>("clock", made.content, 4000, [&made] { end(made); });
        wait_for_taps(made, clock);
        clock.set_scale(0.9f);
        made.place(clock);
        made.skip(5);
    };
    made.on_create = [&made] {
        for (const char* name : {"button_buy", "button_watch_video"})
            if (auto* button = made.item<popup_button>(name))
                button->before_bounce = [&made] {
                    made.item<filling_clock>("clock")->stop();
                    // The clock may have run out while the finger was down; without this the
                    // waiting end would close the popup during the button's bounce.
                    made.cancel_timer("end");
                };
    };
    return true;
}

bool offers::for_some_time(popup& made) {
    made.value = std::to_string(made.params.data.value("duration", 0));
    return true;
}

bool offers::buy_mini(popup& made) {
    made.def.title = made.params.data.value("mini_name", "") + "/biology";
    made.params.video_name = "buy_mini_video";
    return true;
}

bool offers::watch_video(popup& made) {
    made.add_details = [&made] {
        auto& reward = made.add_item<engine::text>("reward", made.content, std::to_string(made.params.reward),
                                                   popup_looks::reward.style());
        reward.fit(80);
        auto& coin = made.add_item<engine::image>("coin", made.content, "images/ui/popups/popups_coin.png", 18.f, 18.f);
        constexpr float between = 5;
        const float width = reward.width() * reward.x_scale;
        // Centres text, gap and coin as one group. A text 30 wide gets x -11.5 and the coin 17.5,
        // so the whole reaches from -26.5 to 26.5. The width counts x_scale, as fit may have
        // shrunk the text.
        reward.x = -(between + coin.w) / 2, coin.x = (between + width) / 2;
        made.place(reward);
        coin.y = reward.y;
        made.skip(5);
    };
    return true;
}

bool offers::packet_video(popup& made) {
    made.value = std::to_string(made.params.reward);
    made.add_details = [&made] {
        made.add_words("reward", popup_text("packet_video_reward_text/album", made.value), popup_looks::reward);
    };
    return true;
}
