/*
 * Fades out what was solved, darkens the field and raises a stage with the hero and an empty layer
 * for the prize. The caller fills that layer and then calls wait_for_tap(), which arms the way
 * out. From there two things must come together, a tap and the end of the time for looking at the
 * prize; whichever is second calls leave().
 */
#include "game/minigames/common/winning_screen.hpp"

#include "engine/stage.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/minigames/common/hint_hand.hpp"
#include "game/ui/meant_taps.hpp"

namespace easings = engine::easings;

namespace {

// Under the feet of all who stand on the stage: the hero has room above him to jump.
engine::point middle_of_stage() {
    const auto centre = engine::screen::play_area().centre();
    return {centre.x, centre.y + 102};
}

}  // namespace

winning_screen::winning_screen(winning_params params) : leave_(std::move(params.leave)) {
    // Only the callback has been moved out of params, so its list and delay can still be read
    // here.
    for (const auto& each : params.solved)
        engine::start_transition(*each, {.alpha = 0, .time = 400, .delay = params.delay, .shape = easings::out_sine});
    add_darkness(params.delay);
    add_stage();
}

void winning_screen::add_darkness(double delay) {
    auto& darkness = add_item<screen_cover>("darkness", *this);
    darkness.tint = {0.18f, 0.13f, 0.26f, 0.25f};
    darkness.alpha = 0;
    darkness.hit_testable = true;
    darkness.touch = [this](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began) tapped();
        return true;
    };
    create_transition("darkness", darkness, {.alpha = 1, .time = 400, .delay = delay, .shape = easings::out_sine});
}

void winning_screen::add_stage() {
    const auto middle = middle_of_stage();
    auto& stage = add_item<engine::image>("stage", *this, dirs_def::ui + "winning_stage.png");
    stage.x = middle.x, stage.y = middle.y + 4;
    auto& prize = add_layer("prize");
    prize.x = middle.x - 85, prize.y = middle.y + 4;
    prize.touchable = false;
    auto& hero = add_item<winner>("character", *this);
    hero.x = middle.x + 78, hero.y = middle.y;
    for (auto* each : {static_cast<engine::display_object*>(&stage), static_cast<engine::display_object*>(&hero)}) {
        each->set_scale(0.0001f);
        engine::start_transition(*each, {.x_scale = 1, .y_scale = 1, .time = 300, .shape = easings::out_back});
    }
}

// A tap before the prize has been seen isn't lost: it is remembered for prize_seen(), and it
// hurries the prize by up to 2 s of its transitions.
void winning_screen::tapped() {
    was_tapped_ = true;
    if (is_seen_) return leave();
    hop(prize_place());
    constexpr double on_its_way = 2000;      // ms at most
    const auto& prize = prize_place().children();
    for (std::size_t i = 0; i < prize.size(); ++i) engine::advance_transitions(*prize[i], on_its_way);
}

void winning_screen::prize_seen() {
    is_seen_ = true;
    if (was_tapped_) leave();
}

// The exchange lets the callback run once for each wait; before wait_for_tap() and on a second
// call nothing happens.
void winning_screen::leave() {
    if (std::exchange(over_, false)) leave_();
}

// A second call while the game is over changes nothing, so timers and hand aren't made twice. The
// prize must be in place by now: with an empty layer the time to look is 0, and the first tap
// leads on.
void winning_screen::wait_for_tap() {
    if (std::exchange(over_, true)) return;
    create_timer("seen", prize_place().children().empty() ? 0 : looked_at, [this] { prize_seen(); });
    item<winner>("character")->look_at(prize_place());
    const auto middle = middle_of_stage();
    const engine::point front{middle.x, middle.y - 8};
    auto& hand = add_item<hint_hand>("hand", *this);
    create_timer("hand", 1200, [&hand, front] {
        hand.show({front, front}, 200);
        hand.keep_showing({front, front}, 200, 4000);
    });
}
