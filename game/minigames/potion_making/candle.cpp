/*
 * Takes the candle from unlit to burning to put out. wait_for_light() starts a hint that renews
 * itself by a timer, and the touch that lights the candle also ends the hint. Flame and shine
 * change through transitions, so light() and put_out() return while the change is still to be
 * seen.
 */
#include "game/minigames/potion_making/candle.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/potion_making/definitions.hpp"

namespace potion_making {

namespace easings = engine::easings;

candle::candle() {
    furnish(*this, "candle");
    // Almost nothing, for the hint and light() to grow it from.
    item<engine::picture>("candle_flame")->set_scale(0.001f);
}

void candle::wait_for_light(std::function<void()> lit) {
    hint_candle();
    touch = [this, lit = std::move(lit)](const engine::touch_event& e) {
        // Only the lifting of a held finger lights the candle, not its first contact.
        if (!is_held(e) || !is_lifted(e)) return true;
        // Without this, hint_candle() would go on calling itself every 3000 ms while the candle
        // burns.
        cancel_timer("play_hint_delay");
        touch = nullptr;
        light();
        lit();
        return true;
    };
}

// A flame flickers up for a moment.
void candle::hint_candle() {
    beckons();
    for (const char* part : {"candle_shadow", "candle_base"})
        engine::start_transition(*item(part), {.name = "pulse", .x_scale = 1.1f, .y_scale = 1.1f, .time = 200,
                                               .shape = easings::continuous_loop, .iterations = 2});
    create_transition("flame", *item("candle_flame"), {.alpha = 0.8f, .x_scale = 0.8f, .y_scale = 0.8f, .time = 600,
                                                       .shape = easings::continuous_loop, .iterations = 2});
    // Each hint plans the next one, and the suggestion sound belongs to the repeats: the first
    // hint comes without it.
    create_timer("play_hint_delay", 3000, [this] {
        sounds::play_sound("game_suggestion");
        hint_candle();
    });
}

void candle::light() {
    sounds::play_sound("light_candle");
    create_transition("flame", *item("candle_flame"), {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 1000,
                                                       .shape = easings::out_sine});
    create_transition("shine", *item("candle_flame_shine"), {.alpha = 0.3f, .time = 1000});
}

void candle::put_out() {
    create_transition("flame", *item("candle_flame"), {.alpha = 0, .x_scale = 0.1f, .y_scale = 0.1f, .time = 600});
    create_transition("shine", *item("candle_flame_shine"), {.alpha = 0, .time = 600});
}

}  // namespace potion_making
