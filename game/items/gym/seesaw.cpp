#include <cmath>

#include "game/items/gym/gym.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace gym {

namespace {

constexpr int left_down = -1, right_down = 1;

// Under one hero it tilts to his side, under two it swings.
class seesaw {
public:
    explicit seesaw(room_item& item) : item_(item) {
        item.on_edit = [this](bool on, bool replaced) {
            if (on && !replaced) stop();
            else if (!on) go_on();
        };
    }

    void check_seats() {
        const hero_item *left = hero_on("left"), *right = hero_on("right");
        swing(left && right);
        if (bool(left) != bool(right)) to_side(left ? left_down : right_down);
    }

private:
    // Also in another look, and when nobody sits there.
    void go_on() {
        const int side = item_.params.data.value("side", 0);
        if (side && !hero_on("left") && !hero_on("right")) to_side(side);
        else check_seats();
    }

    hero_item* hero_on(const std::string& side) const {
        room_item* seat = item_.room_ref->find("seesaw_seat_" + side);
        return seat ? seat->get_character() : nullptr;
    }

    // Towards the end that is up.
    void swing(bool on) {
        swinging_ = on;
        if (!on || (item_.transitions["swing"].running() && !going_to_side_)) return;
        anim_side_ = item_.part("middle").rotation < 0 ? right_down : left_down;
        to_side(anim_side_);
    }

    void to_side(int side) {
        constexpr float steepest = 15;
        auto &plank = item_.part("middle"), &seats = item_.part("inside");
        const float target = steepest * float(side);
        const double time = std::abs(plank.rotation - target) / steepest * (swinging_ ? 500 : 600);
        const engine::easing shape = swinging_ ? engine::easings::in_out_quad : engine::easings::out_bounce;
        item_.create_transition("swing", plank, {.rotation = target, .time = time, .shape = shape,
                                                 .on_step = [&plank, &seats] { seats.rotation = plank.rotation; },
                                                 .on_complete = [this, side] { if (swinging_) to_side(-side); }});
        lean_shadow(side, time, shape);
        set_modes(side);
        going_to_side_ = !swinging_;
        item_.params.data["side"] = side;
        item_.play_sound("swing_one_side");
    }

    void lean_shadow(int side, double time, const engine::easing& shape) {
        auto& shadow = item_.part<engine::picture>("shadow");
        engine::corners& c = shadow.corners;
        const float left = side == right_down ? 10 : 0, right = side == right_down ? 0 : -10;
        item_.create_transition("shadow", shadow,
                                {.numbers = {{&c.x1, left}, {&c.x2, left}, {&c.x3, right}, {&c.x4, right}},
                                 .time = time, .shape = shape});
    }

    void set_modes(int side) {
        hero_item *left = hero_on("left"), *right = hero_on("right");
        if (swinging_ && left && right) {
            if (side != anim_side_) return;
            left->character.set_animation_mode(side == right_down ? "seesaw_down" : "seesaw_up");
            right->character.set_animation_mode(side == right_down ? "seesaw_up" : "seesaw_down");
        } else if (hero_item* alone = left ? left : right) {
            hero_character& hero = alone->character;
            if (hero.animation_mode.starts_with("seesaw_")) hero.empty_track(1);
            hero.set_animation_mode();
        }
    }

    void stop() {
        swinging_ = false;
        for (auto motion : {"swing", "shadow"}) item_.cancel_transition(motion);
        for (auto part : {"middle", "inside"}) item_.part(part).rotation = 0;
        item_.part<engine::picture>("shadow").corners = {};
    }

    room_item& item_;
    bool swinging_ = false, going_to_side_ = false;  // the second: it only tilts
    int anim_side_ = right_down;                     // on the way there the heroes push off anew
};

void tell_seesaw(const room_item& seat) {
    room_item* item = seat.room_ref->find("seesaw");
    if (auto* found = item ? item->owned<seesaw>() : nullptr) found->check_seats();
}

}  // namespace

void add_seesaw_functions(room_item& item) { item.own<seesaw>(item); }

void add_seesaw_seat_functions(room_item& seat) {
    seat.after_insert = [&seat](room_item&, bool no_anim) {
        tell_seesaw(seat);
        seat.room_ref->heroes.check_char_conversation(seat);
        if (!no_anim) seat.play_sound("swing_put_on");
    };
    seat.after_remove = [&seat] { tell_seesaw(seat); };
}

}  // namespace gym
