/*
 * Moves the scissors and works through the dots that wait for them. cut_to() queues a dot and
 * starts cut_next() if they are idle; each finished way takes the next dot, and an empty queue
 * ends the cutting and calls caught_up. The transition "way" carries them from place to place,
 * "turn" only rotates them on the spot.
 */
#include "game/minigames/geometry/scissors.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"

namespace geometry {

using engine::point;

scissors::scissors() {
    const std::string sheet = dirs_def::geometry + "scissors_cut";
    items["blades"] = add_image({.sprite_data = sheet + ".json", .image = sheet + ".png", .sequence = "idle",
                                 .anchor_y = 0.7f, .scale = 0.75f}, *this);
    blades().on_sprite = [this](engine::sprite::phase what) {
        // The blades go back to idle only at the end of a loop, so a cut isn't broken off halfway.
        if (what == engine::sprite::phase::loop && !is_cutting_ && !timers["snip"].running()) open_and_close(false);
    };
    on_destroy = [] { end_effect("paper_snippets"); };
}

void scissors::open_and_close(bool on) {
    const char* sequence = on ? "cut" : "idle";
    if (blades().sequence() != sequence) blades().set_sequence(sequence);
    blades().play();
}

// ---- ways ----------------------------------------------------------------------------------------------------------

// As drawn they look down.
float scissors::turned(float heading) const { return rotation + std::remainder(heading - 180 - rotation, 360.0f); }

// From rotation 170 to heading 0 the difference is -350, which the remainder turns into 10: they
// end at 180, not at -180. The rotation may so grow beyond a full turn.
void scissors::look(float heading) { rotation = turned(heading); }

void scissors::go_to(point place, float heading, engine::transition_params how) {
    // Place and rotation in `how` are overwritten; time, delay, shape and on_complete remain the
    // caller's.
    how.x = place.x, how.y = place.y, how.rotation = turned(heading);
    create_transition("way", *this, std::move(how));
}

void scissors::turn_to(point place) {
    create_transition("turn", *this, {.rotation = turned(heading_of({place.x - x, place.y - y})), .time = 250});
}

void scissors::leave(double delay) {
    // Drops the waiting dots without calling caught_up.
    stop();
    const auto screen = engine::screen::play_area();
    const auto away = [](float from, float middle, float size) {
        // Half the screen and 100 more, away from the middle, always ends at least 100 outside: x
        // = 100 on a screen from 0 to 480 gives 100 - 340 = -240.
        return from + (from < middle ? -1.0f : 1.0f) * (size / 2 + 100);
    };
    create_transition("way", *this, {.x = away(x, screen.centre().x, screen.width()),
                                     .y = away(y, screen.centre().y, screen.height()), .time = 500, .delay = delay});
}

// ---- cutting -------------------------------------------------------------------------------------------------------

void scissors::snip() {
    sounds::play_sound("scissors_cutting");
    open_and_close(true);
    create_timer("snip", 600, [this] { open_and_close(false); });
}

void scissors::cut_to(point dot) {
    dots_.push_back(dot);
    // While they are cutting, the dot just waits; the end of the current way fetches it.
    if (!is_cutting_) cut_next();
}

void scissors::stop() {
    is_cutting_ = false;
    dots_.clear();
    services::lib_particles.preset("paper_snippets", services::preset_options{.stop = true});
}

void scissors::cut_next() {
    const point dot = dots_.front();
    dots_.pop_front();
    // Adds the dots waiting now to those that waited at the cut before, which softens jumps in
    // speed. With 3 now and 1 before it is 1 + 4 / 4 = 2, so a way of 100 takes 350 instead of
    // 700.
    const float hurry = 1 + float(dots_.size() + std::exchange(waited_, dots_.size())) / 4;
    is_cutting_ = true;
    open_and_close(true);
    sounds::play_full_sound(sound_, "geometry_scissors_cut_" + std::to_string(engine::random_int(1, 2)));
    services::lib_particles.preset("paper_snippets", services::preset_options{
        .play = true, .group = parent(), .target = *this,
        .properties = {{"colorStart", {255 * snippets.r, 255 * snippets.g, 255 * snippets.b}}}});
    // The turn would compete with the way for the rotation, and the timer of snip() would set the
    // blades to idle in the middle of the cut.
    cancel_transition("turn");
    cancel_timer("snip");
    go_to(dot, heading_of({dot.x - x, dot.y - y}), {.time = 7 * distance({x, y}, dot) / hurry, .on_complete = [this] {
        if (!dots_.empty()) return cut_next();
        // Stopping comes first, so that whatever caught_up starts finds the scissors idle and
        // isn't undone.
        stop();
        caught_up();
    }});
}

}  // namespace geometry
