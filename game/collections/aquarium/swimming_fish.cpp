/*
 * Moves one fish by a step at a time. Each step updates the chase, may choose a piece of food, or
 * on arrival changes depth and picks a new goal; then it moves and checks for being stuck. Food,
 * wandering and calls from outside all steer through the same `destination_`, so the latest one to
 * write it wins. The band decides both the height limits and the group in which the fish is drawn,
 * so the two must change together.
 */
#include "game/collections/aquarium/swimming_fish.hpp"

#include <cmath>
#include <numbers>

#include "engine/clock.hpp"
#include "game/collections/aquarium/aquarium_tank.hpp"
#include "game/collections/aquarium/def_aquarium.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/particles/particle.hpp"

using engine::point;
using engine::random_int;

namespace {

// With steps of 1000 / 60 ms this is 0.5: a speed of 1 then moves the fish half a point a step.
constexpr float frames_a_step = engine::step_ms / (1000.0 / 30);   // speeds count in those of 30 a second

float random_speed() { return 1 + float(random_int(-4, 4)) / 10; }

float approach(float from, float to, float step) { return from + std::clamp(to - from, -step, step); }

// Within what is at least as long as `size`; else in its middle.
float keep_inside(float middle, float low, float high, float size) {
    // From 0 to 100, a size of 40 keeps the middle within 20 to 80, and a size of 120 gives 50.
    // The test also keeps the limits of `clamp` in order, which it requires.
    return low + size > high ? (low + high) / 2 : std::clamp(middle, low + size / 2, high - size / 2);
}

}  // namespace

swimming_fish::swimming_fish(int fish, aquarium_tank& tank, int band)
    : tank_fish(fish), tank_(tank), band_(band), speed_(random_speed()) {
    x = float(random_int(int(aquarium::swim_bounds().x_min), int(aquarium::swim_bounds().x_max)));
    y = float(random_int(50, 85));
    // Needs the position and band set above; the fish then starts out facing its first goal
    // instead of turning to it.
    wander();
    x_scale = destination_.x < x ? -1 : 1;
    // Moves the inner layer, since `move` overwrites the fish's own `y` at each step.
    engine::start_transition(*layer("fish"), {.y = 3, .time = double(random_int(1800, 3200)),  // it floats
                                              .shape = engine::easings::continuous_loop, .iterations = 0});
}

void swimming_fish::swim(fish_food& food) {
    const float speed = speed_ * speed_multiplier_ * tank_.speed_multiplier();
    // Comes first, so that the steps below aim at where the sinking piece is now.
    go_on_chasing();
    // The hurry lasts while there is prey; afterwards 2.5 falls back to 1 in 45 steps.
    if (!prey_) speed_multiplier_ = calmed(speed_multiplier_, 0.98f);
    if (dont_eat_ > 0) --dont_eat_;
    if (!food.empty() && !prey_ && dont_eat_ == 0) {
        chase(food);
    } else if (std::abs(x - destination_.x) < speed) {
        // Arrival is judged by x alone. The piece must be ended before `give_up_food` drops the
        // pointer to it.
        if (prey_) prey_->killTime = 0, give_up_food();
        change_layer();
        speed_ = random_speed();
        wander();
    }
    move(speed);
    sprite_.time_scale = speed;                      // the tail works for it
    check_if_stuck();
}

void swimming_fish::go_on_chasing() {
    if (!prey_) return;
    if (const auto* piece = prey_->object.get()) destination_ = {piece->x, piece->y};
    else give_up_food();
}

// Needs a list that is not empty, with pieces that still have their object. Erasing the piece
// keeps it from the next fish that is handed the same list.
void swimming_fish::chase(fish_food& food) {
    const auto chosen = food.begin() + random_int(0, int(food.size()) - 1);
    prey_ = *chosen;
    food.erase(chosen);
    destination_ = {prey_->object->x, prey_->object->y};
    speed_multiplier_ = float(random_int(20, 25)) / 10;
}

void swimming_fish::give_up_food() {
    prey_ = nullptr;
    // A pause of some steps, so that it does not go for the next piece at once.
    dont_eat_ = random_int(10, 30);
}

void swimming_fish::wander() {
    const auto& water = aquarium::swim_bounds();
    const float there = x + float(utils::random_sign() * random_int(150, 200));
    destination_.x = keep_inside(there, water.x_min, water.x_max, w());
    // The limits are those at the goal's x, not at the present one, as the ground differs along
    // the way.
    const auto [top, bottom] = aquarium::get_y_limits(band_, destination_.x);
    destination_.y = keep_inside(y + 5 * float(random_int(-5, 5)), top, bottom, h());
}

void swimming_fish::move(float speed) {
    const point way{destination_.x - x, destination_.y - y};
    const float distance = std::hypot(way.x, way.y), step = frames_a_step * speed;
    // A way of (30, 40) is 50 long, so a step of 2 moves by (1.2, 1.6). On the goal itself there
    // is no direction to divide out, and it goes right.
    point to = distance > 0 ? point{x + way.x / distance * step, y + way.y / distance * step} : point{x + step, y};
    const auto [top, bottom] = aquarium::get_y_limits(band_, to.x);
    // Too narrow ahead for its height: it stays put for this step and looks for another goal.
    if (bottom - top < h()) return wander();
    const auto& water = aquarium::swim_bounds();
    to = {keep_inside(to.x, water.x_min, water.x_max, w()), keep_inside(to.y, top, bottom, h())};
    // Takes the way that is really made, after the limits have cut it.
    look_along({to.x - x, to.y - y});
    x = to.x, y = to.y;
}

// It never swims upside down: what goes left is mirrored. It takes a moment to turn.
void swimming_fish::look_along(point way) {
    constexpr float turn = 0.15f, tilt = 4;          // a step; of its width from -1 to 1, and in degrees
    if (way.x == 0 && way.y == 0) return;
    const float side = way.x < 0 ? -1 : 1;
    // A full turn from 1 to -1 takes 14 steps.
    x_scale = approach(x_scale, side, turn);
    const float pitch = std::atan2(way.y, std::abs(way.x)) * 180 / std::numbers::pi_v<float>;
    // Pitch is measured as if it looked right, and changes sign with the mirroring: a way of (-1,
    // 1) gives 45 degrees of pitch and a rotation towards -45.
    rotation = def.swim_horizontal ? 0 : approach(rotation, side * pitch, tilt);
}

// Goes one depth nearer or farther, at random where both are open; `force` skips the test for
// space but not the range of bands.
void swimming_fish::change_layer(bool force) {
    std::vector<int> open;
    for (int next : {band_ - 1, band_ + 1})
        if (next >= 1 && next <= aquarium::bands && (force || fits_into(next))) open.push_back(next);
    if (open.empty()) return;
    const int next = open[std::size_t(random_int(0, int(open.size()) - 1))];
    // Enters a nearer group at its start and a farther one at its end, the places next to the
    // depth it leaves.
    if (next > band_) tank_.band(next).insert_at(*this, 0);
    else tank_.band(next).insert(*this);
    band_ = next;
}

// Nothing that stands between the two depths may cut through it.
bool swimming_fish::fits_into(int next) const {
    const auto [top, bottom] = aquarium::get_y_limits(next, x);
    if (top >= y - h() / 2 || y + h() / 2 >= bottom) return false;
    const auto& here = aquarium::get_band(band_);
    const engine::box own = content_bounds();
    return std::ranges::none_of(next > band_ ? here.layer_up : here.layer_down, [&](const std::string& name) {
        // Names without an item are passed over, as some pictures stand there for part of the
        // year.
        const auto* between = tank_.item(name);
        return between && between->content_bounds().touches(own);
    });
}

void swimming_fish::check_if_stuck() {
    constexpr int patience = 60;
    const bool tells = tavrin_settings.debug;
    // `previous_x_` moves along only after a whole point, so slow swimming adds up: at 0.3 a step,
    // the fourth step counts as progress. Moving up or down does not.
    if (std::abs(previous_x_ - x) >= 1) {
        if (stuck_ > patience && tells) {
            utils::print_debug("LIB AQUARIUM", idx, "saved itself from beeing stuck for", stuck_, "frames :)");
            sprite_.tint = {1, 1, 1};
        }
        stuck_ = 0;
        previous_x_ = x;
    } else if (++stuck_ > patience) {
        if (stuck_ % patience == 1 && tells) {
            utils::print_debug("LIB AQUARIUM", idx, "(" + id + ") is stuck for", stuck_, "frames", x, y, destination_.x,
                               destination_.y, speed_);
            sprite_.tint = {1, 0, 0};
        }
        // Repeated at every step beyond the patience until x has changed by a point.
        change_layer(true);
        wander();
    }
}
