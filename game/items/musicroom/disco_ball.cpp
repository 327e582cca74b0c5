#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

namespace {

// It turns only while it is on, and goes on from where it stopped; its light is a thing of its own.
class disco_ball {
public:
    explicit disco_ball(room_item& item);

private:
    void turn(bool on, bool silent);
    void spin(bool on);
    void shine(int shown);

    room_item& item_;
    engine::effect& surface_;
    engine::play_id sound_;
};

disco_ball::disco_ball(room_item& item) : item_(item), surface_(item.part<engine::picture>("ball").effect) {
    surface_ = engine::effect("filter.custom.ball");
    surface_.set("is_on", 0);
    item.turn = [this](bool on, bool silent) { turn(on, silent); };
    turn_on_tap(item);
}

void disco_ball::turn(bool on, bool silent) {
    if (on != item_.is_on) spin(on);
    item_.is_on = on;
    if (room_item* effect = item_.room_ref->find("disco_effect")) effect->turn(on, silent);
    item_.cancel_timer("shine");
    if (on) item_.create_timer("shine", 600, [this, n = 0]() mutable { shine(++n % 2 + 1); }, 0);
    else shine(0);
    if (!silent) sounds::stop_play_sound(sound_, on ? "disco_ball_on" : "disco_ball_off");
    item_.report();
}

// While it turns the effect counts from `offset`, while it stands that is its place: one is the other on the clock.
void disco_ball::spin(bool on) {
    surface_.set("offset", float(engine::clock::game_ms() / 1000) - *surface_.value("offset"));
    surface_.set("is_on", on);
}

void disco_ball::shine(int shown) {
    for (int k : {1, 2}) {
        const std::string name = "shine" + std::to_string(k);
        item_.create_transition(name, item_.part(name),
                                {.alpha = k == shown ? 1.0f : 0.0f, .time = shown ? 400.0 : 100.0});
    }
}

}  // namespace

void add_disco_ball_functions(room_item& ball) { ball.own<disco_ball>(ball); }

}  // namespace musicroom
