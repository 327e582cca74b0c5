// A toy that blows bubbles: a stream of small ones while it moves, and a big one that grows at its ring while it
// rests.
#include <cmath>
#include <deque>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/minis/nursery/toy.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

using engine::point;

namespace {

constexpr auto stream = "bubble_particles";
constexpr std::size_t most_bubbles = 10;

std::string any_of_three(const char* sound) { return sound + std::to_string(engine::random_int(1, 3)); }

// One that grows, drifts about and pops when it is touched.
class bubble : public game_object {
public:
    explicit bubble(const room_item& wand) {
        auto& skin = add<engine::image>("images/rooms/biologyroom/" + wand.id + "_bubble.png");
        skin.effect = engine::effect("filter.custom.bubble_shader");
        skin.effect.set("amount", 0.05f), skin.effect.set("intensity", 4), skin.effect.set("speed", 1);
        skin.effect.set("offset", float(engine::random_int(1, 360)));
        skin_ = skin;
        touch = [this](const engine::touch_event& event) {
            if (event.phase == engine::touch_phase::began) pop();
            return true;
        };
        sounds::play_sound(any_of_three("bubble_toy_bubbles_"));
    }

    // At the ring it hangs by its lower right.
    void hang(bool on) {
        // Moves the picture, not the bubble: one 80 points wide goes 20 to the left. The origin
        // stays at the ring, so growing doesn't shift that spot.
        const point way = on ? point{-skin_->width() / 4, -skin_->height() / 4} : point{};
        skin_->x = way.x, skin_->y = way.y;
    }

    // Slowly to anywhere on the screen, and on from there.
    void fly() {
        const engine::box screen = engine::screen::play_area();
        // Keeps large bubbles further from the edge: on a screen 1000 wide, scale 1 gives 430 to
        // either side of the middle. The lower limit of 10 keeps the range from turning negative.
        const float rx = std::max(screen.width() / 2 - 70 * x_scale, 10.0f);
        const float ry = std::max(screen.height() / 2 - 70 * x_scale - 50, 10.0f);
        const point middle = screen.centre();
        const point to = parent()->to_local({middle.x + engine::random_float(-rx, rx),
                                             middle.y + engine::random_float(-ry, ry)});
        // Small ones are quicker: scale 1 gives about 100, 0.7 and below about 121, each give or
        // take 10.
        const float pace = 50 + 50 / std::clamp(x_scale, 0.7f, 1.2f) + engine::random_float(-10, 10);
        // 300 across and 100 down at pace 100 take 10000 * 400 / 100 = 40000. On arrival fly()
        // picks the next target, so the drifting goes on until the bubble is gone.
        create_transition("fly", *this, {.x = to.x, .y = to.y,
                                         .time = 10000.0 * (std::abs(to.x - x) + std::abs(to.y - y)) / pace,
                                         .shape = engine::easings::in_out_sine, .on_complete = [this] { fly(); }});
    }

    void pop(double delay = 0) {
        // Only the first call counts, so a touch during the delay brings no second sound or burst.
        if (std::exchange(popped_, true)) return;
        sounds::play_sound(any_of_three("bubble_toy_bubbles_pop_"));
        create_timer("pop", delay, [this] {
            // The burst belongs to the parent, as the bubble itself is destroyed right after.
            // Place and size are read only now, since it may have drifted during the delay.
            services::lib_particles.new_emitter(services::emitter_options{
                .file = "data/particles/bubble_particles.json", .image = "images/rooms/biologyroom/bubble_particle.png",
                .parent = parent(), .absolute = true, .x = x, .y = y, .scale = x_scale * 1.5f});
            sounds::play_sound("pop_big_bubble_1");
            destroy();
        });
    }

private:
    engine::ref<engine::image> skin_;
    bool popped_ = false;
};

class bubble_wand {
public:
    explicit bubble_wand(room_item& wand) : wand_(wand), kind_(wand.properties.value("bubble_id", 1)) {
        wand.on_touch = [this](const item_event& event) { touch(event); };
        // The stream plays in the room's effects layer, not inside the wand, so it has to be ended
        // separately.
        wand.on_destroy = [] { end_effect(stream); };
    }

private:
    void touch(const item_event& event) {
        if (wand_.dropping_holded_item) return;
        const point at{event.x, event.y};
        if (event.ended()) {
            // Otherwise a big bubble could still start to grow after the finger has left.
            wand_.cancel_timer("spawn_big");
            let_go();
            // An event at the same place falls through here and leaves stream and timer alone.
            // Each real movement sets the timer anew, so a big bubble begins only after a rest of
            // 150.
            blow(false);
        } else if (event.began() || at.x != last_.x || at.y != last_.y) {
            let_go();
            blow(true);
            wand_.create_timer("spawn_big", 150, [this] { blow(false), grow(); });
        }
        last_ = at;
        offer_toy(event);
    }

    engine::group& air() const { return *wand_.room_ref->layer("effects"); }

    void blow(bool on) const {
        services::preset_options how{.stop = !on, .id = kind_};
        if (on) {
            how.play = how.loop = true;
            how.group = air();
            how.target = wand_, how.target_offset_x = -2, how.target_offset_y = -43;
        }
        services::lib_particles.preset(stream, how);
    }

    // Runs itself again when a bubble is full-grown: let_go() frees that one, and the next starts
    // at the ring. A resting wand so makes one every 2000 until it is moved or released.
    void grow() {
        let_go();
        auto& made = wand_.add_item<bubble>("bubble", wand_, wand_);
        made.set_scale(0.01f);
        made.y = -38;
        made.hang(true);
        growing_ = made;
        bubbles_.push_back(made);
        pop_surplus();
        made.create_transition("scale", made,
                               {.x_scale = 1, .y_scale = 1, .time = 2000, .on_complete = [this] { grow(); }});
    }

    // It leaves the ring, a little larger if it was still tiny.
    void let_go() {
        // Null when nothing grows or the bubble has been popped at the ring.
        bubble* free = std::exchange(growing_, nullptr).get();
        if (!free) return;
        // One let go at 0.1 swells to between 0.3 and 0.4; one at 0.8 keeps its size.
        const float size = std::max(free->x_scale, engine::random_float(0.3f, 0.4f));
        // Measured before it changes parent and loses its offset; the centre is then set again in
        // the new layer, so the bubble doesn't jump on screen.
        const engine::box seen = free->content_bounds();
        wand_.items.erase("bubble");
        air().insert_in_place(*free);
        free->hang(false);
        const point centre = air().to_local(seen.centre());
        free->x = centre.x, free->y = centre.y;
        // Takes the name of the growing transition, to replace it; its end would call grow() for a
        // bubble that has already left.
        free->create_transition("scale", *free, {.x_scale = size, .y_scale = size, .time = 250});
        free->fly();
    }

    void pop_surplus() {
        // Bubbles already gone must not count towards the limit. Of 12 left, the two oldest pop,
        // at 0 and 50, and leave the list at once.
        std::erase_if(bubbles_, [](const auto& one) { return !one; });
        for (double delay = 0; bubbles_.size() > most_bubbles; delay += 50) {
            bubbles_.front()->pop(delay);
            bubbles_.pop_front();
        }
    }

    room_item& wand_;
    const int kind_;
    point last_;
    engine::ref<bubble> growing_;
    std::deque<engine::ref<bubble>> bubbles_;  // the oldest first
};

}  // namespace

// The wand owns the object, because its touch handler and timers point to it.
void add_toy_bubble_functions(room_item& wand) { wand.own<bubble_wand>(wand); }

}  // namespace nursery
