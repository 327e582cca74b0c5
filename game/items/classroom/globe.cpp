/*
 * Dragging moves the strips by the finger's way, and a quick release lets them spin on, a little
 * slower in each frame. Drag, spin and replay all go through turn, which keeps the strips in their
 * band. The place is remembered only once the globe is at rest, after a slow release or at the end
 * of a spin.
 */
#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

namespace {

constexpr double flick = 500;                  // ms: who holds it longer stops it
constexpr float slowest = 0.05f, friction = 0.97f;  // points per ms; of the speed in each step

// The finger turns its map, a band of strips without end, and it spins on.
class globe : public engine::mortal {
public:
    explicit globe(room_item& item);

private:
    void touched(const item_event& event);
    void let_go();
    void spin(bool on);
    void turn(float way);
    void remember() { item_.remember("set_pos", item_.part("paralax_1").x); }

    room_item& item_;
    engine::group& map_;
    float start_x_ = 0, last_x_ = 0, speed_ = 0;
    double start_time_ = 0;
    engine::play_id sound_;
};

globe::globe(room_item& item) : item_(item), map_(*item.layer("paralax")) {
    item.replays["set_pos"] = replay::from([this](float x) {
        // The saved number is a place and turn takes a way, so the difference is turned.
        turn(x - item_.part("paralax_1").x);
    });
    item.on_touch = [this](const item_event& event) { touched(event); };
}

void globe::touched(const item_event& event) {
    const float x = map_.to_local({event.x, event.y}).x;
    const double now = engine::clock::game_ms();
    if (event.ended()) return let_go();
    if (event.began()) spin(false), last_x_ = x;
    // Speed is measured over the last stretch of at most about 500 ms: a longer drag starts a new
    // one, so an early rush doesn't count at the end.
    if (event.began() || now - start_time_ > flick) start_time_ = now, start_x_ = x;
    turn(x - std::exchange(last_x_, x));
}

void globe::let_go() {
    const double held = engine::clock::game_ms() - start_time_;
    // A release in the same millisecond would divide by zero; speed 0 ends the spin in its first
    // frame.
    speed_ = held > 0 ? (last_x_ - start_x_) / float(held) : 0;
    if (held < flick) spin(true);
    else remember();
}

void globe::spin(bool on) {
    // Also before a start, so that two spins don't run at once.
    engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
    if (!on) return;
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] {
        if (std::abs(speed_) < slowest) return spin(false), remember();
        speed_ *= friction;
        turn(speed_ * 10);
    });
}

void globe::turn(float way) {
    constexpr float band = 200;
    // Wraps into -100 to 100: a strip at 95 moved by 10 comes to 105 and is put at -95.
    for (const auto& strip : map_.children()) strip->x = std::remainder(strip->x + way, band);
    if (way != 0) sounds::play_full_sound(sound_, "globe_turn");
}

}  // namespace

void add_globe_functions(room_item& item) { item.own<globe>(item); }

}  // namespace classroom
