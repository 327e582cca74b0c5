/*
 * Moves the rake between its place on the desk and the hand. fall() drops it once, and it can be
 * taken after it has landed. Picked up, it turns to `held`; from then on carried() reports the
 * stroke through `rakes`, and let_go() sends it back.
 */
#include "game/minigames/writing/rake.hpp"

#include <cmath>

#include "game/frame/sounds.hpp"

namespace writing {

namespace {
constexpr float held = 90;                       // degrees
}

rake::rake(engine::point place, float above) : place_(place) {
    add<engine::image>("images/minigames/classroom/mg_writting/rake_big.png");
    x = place.x, y = above;
}

void rake::fall() {
    if (std::exchange(falls_, true)) return;
    create_transition("move", *this, {.y = place_.y, .time = 800, .shape = engine::easings::out_bounce,
                                      .on_complete = [this] { is_usable_ = true; }});
}

engine::point rake::teeth() const {
    constexpr float from_middle = 65;
    return to_content({0, from_middle});
}

void rake::picked_up() {
    sounds::stop_play_sound(sound_, "write_rake_hold");
    is_raking_ = false;
    // The time follows what is left of the turn: 140 ms from 0 degrees, 80 ms from 60.
    create_transition("turn", *this, {.rotation = held, .time = 50 + held - rotation});
}

void rake::carried(const engine::touch_event&) {
    // Nothing is raked until the turn is complete. The first call then passes true, later ones
    // false.
    if (rotation == held) rakes(!std::exchange(is_raking_, true));
}

void rake::let_go(const engine::touch_event&) {
    sounds::stop_play_sound(sound_, "write_rake_letgo");
    const double time = 150 + std::hypot(x - place_.x, y - place_.y) / 2;
    create_transition("turn", *this, {.rotation = 0, .time = time});
    create_transition("move", *this, {.x = place_.x, .y = place_.y, .time = time});
}

}  // namespace writing
