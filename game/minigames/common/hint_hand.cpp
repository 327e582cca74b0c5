/*
 * Plays a finger's gesture as a chain of transitions: the hand fades in, presses, goes along its
 * way, lets go and fades out. show starts the chain, follow takes one leg at a time, and let_go
 * ends it, at the last place or earlier through make_way. is_here_ keeps show_now from starting a
 * second round during the first, and is_down_ sees to it that pressed(false) is told only after
 * pressed(true).
 */
#include "game/minigames/common/hint_hand.hpp"

#include "engine/touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/popups/lib_popups.hpp"

namespace easings = engine::easings;

hint_hand::hint_hand() {
    // By the tip of its finger.
    add_image({.image = dirs_def::hint + "hand_orange_lighter.png", .anchor_x = 0.45f, .anchor_y = 0.05f,
               .rotation = -20, .scale = 1.4f}, *this);
    touchable = false;
    alpha = 0;
}

// `way` must hold at least its starting place.
void hint_hand::show(const std::vector<engine::point>& way, double ms) {
    if (lib_popups::open_popup()) return;            // it would point at what lies behind
    is_here_ = true;
    x = way.front().x, y = way.front().y;
    set_scale(1.2f);
    create_transition("fade", *this, {.alpha = 1, .time = 200});
    create_transition("press", *this, {.x_scale = 1, .y_scale = 1, .time = 200, .delay = 200, .shape = easings::in_sine,
                                       .on_complete = [this, way, ms] {
        pressed(is_down_ = true);
        // The hand already stands at the first place, so that one is left out; the others are
        // reversed because follow takes them from the back. The time is shared among the legs:
        // three places in 600 ms make two legs of 300 ms.
        follow({way.rbegin(), way.rend() - 1}, ms / double(way.size() - 1));
    }});
}

void hint_hand::keep_showing(std::vector<engine::point> way, double ms, double every) {
    kept_way_ = std::move(way), kept_ms_ = ms;
    create_timer("again", every, [this] {
        if (!engine::touch::focus()) show_now();     // else the player is busy
    }, 0);
}

void hint_hand::show_now() {
    // Without the timer of keep_showing there is nothing to show, so a call after hide doesn't
    // bring the hand back.
    if (is_here_ || !timers["again"].running()) return;
    to_front();
    show(kept_way_, kept_ms_);
}

// `way` ends with the next place.
void hint_hand::follow(std::vector<engine::point> way, double ms_each) {
    if (way.empty()) return let_go();
    const engine::point next = way.back();
    way.pop_back();
    create_transition("way", *this, {.x = next.x, .y = next.y, .time = ms_each, .on_complete = [this, way, ms_each] {
        follow(way, ms_each);
    }});
}

void hint_hand::let_go() {
    if (!std::exchange(is_here_, false)) return;
    if (std::exchange(is_down_, false)) pressed(false);
    create_transition("press", *this, {.x_scale = 1.2f, .y_scale = 1.2f, .time = 200, .shape = easings::out_sine});
    create_transition("fade", *this, {.alpha = 0, .time = 200, .delay = 100});
}

void hint_hand::make_way() {
    cancel_transition("way");
    let_go();
}

void hint_hand::hide() {
    cancel_timer("again");
    make_way();
}
