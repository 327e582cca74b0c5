/*
 * Keeps a fixed set of cars circulating. Each frame a car moves, is held off the one ahead, and
 * once past the end of the street goes back outside with a newly drawn lane and pace. Cars that
 * follow one another are linked by pointers both ways, and a link counts only while both ends
 * agree. Transitions write straight into a car's speed, so the cars must keep their addresses.
 */
#include <deque>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

namespace {

constexpr float left_end = -20, right_end = 1005;

// The cars of two lanes, each at a pace of its own. Who catches up stays behind; who leaves comes back in some lane.
class street : public engine::mortal {
public:
    explicit street(room_item& item);

private:
    struct car {
        engine::picture& body;
        std::string name;
        bool is_slow;
        int direction = 1;                 // 1: to the left, in the near lane; -1: to the right, in the far one
        float speed = 1;                   // points a step
        bool speed_up = false;             // a tap made it race
        float staying_behind = 0;          // points more than usual
        car *in_front = nullptr, *behind = nullptr;
    };

    void place(car& c);
    void drive();
    void keep_distance(car& c);
    void change_speed(car& c, std::optional<float> target = {}, double time = engine::random_int(3000, 6000));
    void race(car& c);

    room_item& item_;
    std::deque<car> cars_;                 // they stay where they are in memory
    int last_speedup_id_ = 0;
};

float random_speed(bool is_slow, bool fast = false) {
    const int low = fast ? (is_slow ? 250 : 350) : (is_slow ? 60 : 80);
    const int high = fast ? (is_slow ? 350 : 450) : (is_slow ? 90 : 120);
    return float(engine::random_int(low, high)) / 100;
}

street::street(room_item& item) : item_(item) {
    item.add_layer("back").y = -11;
    item.add_layer("front").y = 5;
    const int count = tavrin_settings.pack("christmas") ? 6 : 5;
    for (int n = 1; n <= count; ++n) {
        const std::string name = "car_" + std::to_string(n);
        car& c = cars_.emplace_back(car{item.part<engine::picture>(name), name, n >= 5});
        c.body.visible = true;
        place(c);
        // The sign points to the side it comes from, so this moves it another 150 to 200 points
        // away from the street.
        c.body.x += float(c.direction * engine::random_int(150, 200));
        item.create_transition("car_bounce_" + std::to_string(n), c.body,
                               {.y_scale = 0.95f, .time = 1000, .shape = engine::easings::continuous_loop,
                                .iterations = 0});
    }
    constexpr int ten_seconds = 600;       // they are on their way when the yard comes into view
    for (int step = 0; step < ten_seconds; ++step) drive();
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { drive(); });

    item.on_touch = [this](const item_event& event) {
        if (!event.began()) return;
        // The flag stays set until place() clears it, so a car races at most once per crossing.
        for (car& c : cars_)
            if (&c.body == event.part && !c.speed_up) race(c);
    };
}

void street::place(car& c) {
    c.direction = utils::random_sign();
    c.body.x_scale = float(c.direction);
    c.speed_up = false;
    c.speed = random_speed(false);
    change_speed(c);

    engine::group& lane = *item_.layer(c.direction == 1 ? "front" : "back");
    const float side = float(c.direction);
    // Multiplied by the side, a larger number is farther back in both lanes. For a car heading
    // right with 100 drawn: -1 * -20 + 100 = 120, so x becomes -120.
    float out = side * (c.direction == 1 ? right_end : left_end) + float(engine::random_int(1, 200));
    // Clearing behind also frees the follower still on the street: its in_front points here, but
    // keep_distance() ignores a link that is not returned.
    c.in_front = c.behind = nullptr;
    for (car& last : cars_) {
        // A placed body goes into its lane last, so the last child is the car that entered latest,
        // and the new one queues behind it.
        if (lane.children().empty() || lane.children().back().get() != &last.body) continue;
        out = std::max(out, side * last.body.x + (last.body.w + c.body.w) / 2 + float(engine::random_int(50, 150)));
        if (&last != &c) c.in_front = &last, last.behind = &c;
    }
    c.body.x = side * out;
    lane.insert(c.body);
}

void street::drive() {
    for (car& c : cars_) {
        c.body.x -= float(c.direction) * c.speed;
        keep_distance(c);
        if (c.direction == 1 ? c.body.x < left_end : c.body.x > right_end) place(c);
    }
}

void street::keep_distance(car& c) {
    if (!c.in_front || c.in_front->behind != &c) return;
    constexpr float gap = 10, longest_wait = 10;
    const float side = float(c.direction);
    // Two cars 100 wide, the leader at 500 heading left: 500 + 100 + 10 = 610, so a follower at
    // 604 is set back to 610.
    const float nearest = c.in_front->body.x + side * ((c.in_front->body.w + c.body.w) / 2 + gap + c.staying_behind);
    const bool too_near = side * (c.body.x - nearest) < 0;
    if (too_near) c.body.x = nearest;
    // Each step too near adds 0.2 points, up to 10 after 50 steps; one step with enough room
    // clears it.
    c.staying_behind = too_near ? std::min(longest_wait, c.staying_behind + 0.2f) : 0;
}

// Without a target it changes again and again.
void street::change_speed(car& c, std::optional<float> target, double time) {
    // With a target nothing follows on completion, so a racing car keeps its speed until place()
    // draws another.
    item_.create_transition("speed_" + c.name, item_,
                            {.numbers = {{&c.speed, target.value_or(random_speed(c.is_slow))}},
                             .time = time,
                             .on_complete = [this, &c, target] { if (!target) change_speed(c); }});
}

void street::race(car& c) {
    const float target = random_speed(c.is_slow, true);
    change_speed(c, target, target * 10 + (c.is_slow ? 350 : 200));
    c.speed_up = true;
    last_speedup_id_ = utils::different_random(4, last_speedup_id_);
    sounds::play_sound("background_car_speedup_" + std::to_string(last_speedup_id_));
}

}  // namespace

void add_cars_functions(room_item& street_item) { street_item.own<street>(street_item); }

}  // namespace gym
