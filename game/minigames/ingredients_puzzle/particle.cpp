/*
 * Moves puffs of smoke as small state machines: on every frame the current motion function runs,
 * and it switches to its successor when a place or an age is reached. Into the tube the path is
 * launch, swing, dive and sink, whose end raises the liquid. Out of it the path is climb, curl and
 * circle, which goes on until burst is called. Finished particles return to a shared idle group,
 * from which take draws again, so few new ones have to be made.
 */
#include "game/minigames/ingredients_puzzle/particle.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minigames/ingredients_puzzle/tube.hpp"

namespace ingredients_puzzle {

using engine::point, engine::random_int;

namespace {

// Factors on the steps, turns and accelerations of the two paths. They quicken a path as a whole
// without changing its frame count per second.
constexpr float flight = 1.2f, fountain = 1.3f;  // how fast they run
constexpr point beside{50, -130};                // the ingredient over the tube, where a flight turns down
constexpr point mouth{0, -70}, depth{0, 130};

}  // namespace

particle::particle(engine::group& idle) : image(dirs_def::potion_making + "smoke_01.png", 55, 50), idle_(idle) {}

// The particle stays in the idle group until fly, puff or rise moves it out through appear. One of
// them must follow at once, or the next call hands out the same particle.
particle& particle::take(engine::group& idle) {
    if (idle.children().empty()) return idle.add<particle>(idle);
    return dynamic_cast<particle&>(*idle.children().back());
}

void particle::appear(engine::group& in, point at, engine::colour colour, float least_scale) {
    in.insert(*this);
    x = at.x, y = at.y;
    rotation = float(random_int(0, 360));
    set_scale(least_scale + 0.1f * float(random_int(0, 1)));
    tint = colour;
    alpha = 0.8f;
}

void particle::rest() {
    // The frame callback has to end here, or the parked particle would go on moving and could land
    // again.
    engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
    idle_.insert(*this);
}

void particle::begin(motion first, float speed, float heading) {
    motion_ = first, speed_ = speed, heading_ = heading, age_ = 0;
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] {
        // Counted before the motion runs, so the first call sees an age of 1.
        ++age_;
        (this->*motion_)();
    });
}

void particle::turn_to(point aim, float part) {
    // The remainder lies between -180 and 180, so the turn takes the shorter way. From 350 degrees
    // towards 10 the difference is 20, not -340; with a part of 0.12 the heading becomes 352.4.
    heading_ += std::remainder(heading_of({aim.x - x, aim.y - y}) - heading_, 360.0f) * part;
}

void particle::advance(float steps) {
    const point way = heading(heading_);
    x += way.x * speed_ * steps, y += way.y * speed_ * steps;
}

// ---- from a bubble into the tube -----------------------------------------------------------------------------------

namespace {
// Whole tens from -30 to 30, shifted by 0.1 so that the offset is never zero and always has a
// direction.
point somewhere_near() { return {10.0f * float(random_int(-3, 3)) + 0.1f, 10.0f * float(random_int(-3, 3)) + 0.1f}; }
}

void particle::puff(const tube& of, point from) {
    appear(of.above(), from, of.colours.fill, 0.3f);
    const point way = somewhere_near();
    engine::start_transition(*this, {.x = x + way.x, .y = y + way.y, .alpha = 0, .time = 400,
                                     .on_complete = [this] { rest(); }});
}

void particle::fly(tube& into, point from) {
    tube_ = into;
    appear(into.above(), from, into.colours.fill, 0.3f);
    // Starts in a random direction at 3.0 to 3.3 points a step, which spreads the particles of one
    // bubble.
    begin(&particle::launch, float(random_int(30, 33)) / 10, heading_of(somewhere_near()));
}

void particle::launch() {
    speed_ *= 1 - 0.015f * flight;
    advance(flight);
    // The fifth step is the last one that runs straight.
    if (age_ > 4) motion_ = &particle::swing;
}

void particle::swing() {
    // Closes 12 percent of the angle each step while the speed grows by 3 percent, which bends the
    // path into an arc.
    turn_to(beside, 0.1f * flight);
    speed_ *= 1 + 0.025f * flight;
    advance(flight);
    if (distance({x, y}, beside) < 25) motion_ = &particle::dive;
}

// Never past the middle of the tube.
void particle::advance_down(float steps) {
    const float from = x;
    advance(steps);
    // Sideways movement is allowed only towards the middle, which is 0. From 12, a step to 15
    // stays at 12 and a step to -3 stops at 0.
    x = std::max(mouth.x, std::min(x, from));
}

void particle::dive() {
    speed_ *= 1 + 0.005f * flight;
    turn_to(mouth, 0.35f * flight);
    advance_down(flight);
    if (y < mouth.y) return;
    // Past the mouth the particle belongs to the tube itself. Its coordinates remain valid because
    // the rack puts the group above at the same place as the tube.
    tube_->layers["back"]->insert(*this);
    turn_ = 0.2f;
    motion_ = &particle::sink;
}

void particle::sink() {
    turn_ += 0.002f * flight;
    // The share of the angle grows with every step, so the fall gets steadily steeper.
    turn_to(depth, turn_ * flight);
    advance_down(flight);
    // The surface is asked for anew each step because it moves while the particle sinks.
    if (y < tube_->surface()) return;
    tube_->update_fill();
    rest();
}

// ---- out of the full tube ------------------------------------------------------------------------------------------

void particle::rise(tube& from) {
    tube_ = from;
    appear(*from.layers["middle"], {0, from.surface() + 10}, from.colours.fill, 0.2f);
    to_back();
    begin(&particle::climb, 2, 0);
}

void particle::climb() {
    speed_ *= 1 + 0.015f * fountain;
    advance(fountain);
    if (y > -55) return;
    tube_->layers["front"]->insert(*this);
    // 0.05 radians, about 2.9 degrees a step, to a random side. The sign is used again in circle.
    turn_ = 0.05f * float(utils::random_sign()) * 180 / std::numbers::pi_v<float>;
    age_ = 0;
    motion_ = &particle::curl;
}

void particle::curl() {
    heading_ += turn_ * fountain;
    speed_ *= 1 - 0.005f * fountain;
    advance(fountain);
    // Lasts about 215 to 254 ms; the random part is drawn anew at each step.
    if (age_ * engine::step_ms < (280 + random_int(0, 50)) / fountain) return;
    const point way = heading(heading_);
    velocity_ = {way.x * speed_, way.y * speed_};
    motion_ = &particle::circle;
}

// Round the place of the ingredient.
void particle::circle() {
    const point aim = tube::ingredient_place, off{aim.x - x, aim.y - y};
    // The pull works like a spring, stronger with distance, and is turned aside by 2.6 degrees,
    // the side depending on the curl.
    const point pull = heading(heading_of(off) + (turn_ < 0 ? 2 : -2) * fountain);
    const float strength = distance(off, {}) * 0.022f * fountain;
    velocity_.x += pull.x * strength, velocity_.y += pull.y * strength;
    x += velocity_.x * fountain, y += velocity_.y * fountain;
}

void particle::burst() {
    const int far = random_int(1, 80);
    const point way = heading(heading_of({x - tube::ingredient_place.x, y - tube::ingredient_place.y}));
    // Stopped first, because circle would otherwise keep changing x and y against the transition.
    engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
    engine::start_transition(*this, {.x = x + way.x * float(far), .y = y + way.y * float(far), .alpha = 0,
                                     .time = 400.0 + 2 * far, .shape = engine::easings::out_quad,
                                     .on_complete = [this] { rest(); }});
}

}  // namespace ingredients_puzzle
