/*
 * Runs the bubble from its growth by taps to its arrival in the pot. The finger doesn't move it
 * directly: touches set a target, and step() eases towards that in each frame, also after the
 * finger has gone. Its place goes from globe to neck and possibly back, then to outside, where it
 * stays. The place decides how the target is limited and how thin the bubble gets.
 */
#include "game/minigames/potion_making/gas_bubble.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/potion_making/pot.hpp"

namespace potion_making {

namespace easings = engine::easings;
using engine::point;

namespace {
// y points down, so the neck runs upwards from -13 to -118. The bubble counts as outside from -90,
// before its upper end.
constexpr float neck_start = -13, neck_end = -118, neck_left = -90;  // from there on it is outside
constexpr point globe{0, -6}, over_neck{0, -105};
constexpr int tiny = 5, all_taps = 14;
}  // namespace

gas_bubble::gas_bubble(lab_table& table, const ingredient_look& look, engine::group& outside)
    : table_(table), outside_(outside) {
    picture_ = add<engine::image>(dirs_def::potion_making + "device03_bubble_" + look.letter + ".png");
    // Anchored at its top, the picture grows downwards from the neck.
    picture_->y = -32, picture_->anchor_y = 0;
    picture_->set_scale(0.15f);
    picture_->visible = false;
}

// ---- in the globe --------------------------------------------------------------------------------------------------

// First it sinks from the neck as a small drop.
bool gas_bubble::grow(int taps) {
    picture_->visible = true;
    if (taps < tiny) create_transition("grow", *picture_, {.y = -34 + 2.5f * float(taps), .time = 100});
    // Taps 6 to 13 make eight equal steps: 6 gives about 0.26, 13 gives 1. Tap 5 changes neither
    // place nor size, and 14 reports that growing is over.
    const float size = 0.15f + 0.85f * float(taps - tiny) / (all_taps - 1 - tiny);
    if (taps > tiny && taps < all_taps)
        create_transition("grow", *picture_, {.x_scale = size, .y_scale = size, .time = 100});
    return taps < all_taps;
}

void gas_bubble::come_loose() {
    create_timer("loose", 500, [this] {
        // From here on it scales about its middle, which the wobbling needs. Touch is set in this
        // timer too, so the bubble can't be grabbed earlier.
        picture_->move_anchor(0.5f, 0.5f);
        table_.hint.open("bubble");
        table_.hint.next();
        woble(true);
        touch = [this](const engine::touch_event& e) { return on_touch(e); };
        create_transition("float_bubble", *picture_, {.y = 11.5f, .time = 1000, .shape = easings::out_sine,
                                                      .on_complete = [this] {
            create_transition("float_bubble", *picture_, {.y = 6.5f, .time = 3000, .shape = easings::continuous_loop,
                                                          .iterations = 0});
        }});
    });
}

// Narrower whenever it is taller.
void gas_bubble::woble(bool on) {
    cancel_transition("woble");
    if (!on) return;
    // The two scales multiply to 1 at both ends, which keeps the area. They belong to the picture,
    // while squeeze() scales the whole bubble, so the two don't disturb each other.
    picture_->x_scale = 1 / 0.98f, picture_->y_scale = 0.98f;
    create_transition("woble", *picture_, {.x_scale = 0.98f, .y_scale = 1 / 0.98f, .time = 600,
                                           .shape = easings::continuous_loop, .iterations = 0});
}

// ---- to the pot ----------------------------------------------------------------------------------------------------

bool gas_bubble::on_touch(const engine::touch_event& e) {
    if (!table_.hint.is_held(e)) return true;
    if (e.phase == engine::touch_phase::began) {
        sounds::stop_play_sound(pickup_sound_, "ball_pickup");
        hints::bounce(table_.pot());
        woble(false);
        // Remembering both starting points lets the bubble follow the finger's movement without
        // jumping to it: from (0, -6), a finger that moves by (5, -10) aims at (5, -16).
        start_ = target_ = {x, y}, finger_ = {e.x, e.y};
        engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { step(); });
    } else {
        const point finger{start_.x + e.x - finger_.x, start_.y + e.y - finger_.y};
        if (!is_lifted(e)) return pull_to(finger), true;
        woble(true);
        let_go(finger);
    }
    return true;
}

void gas_bubble::pull_to(point finger) {
    constexpr float room = 10;               // in the globe
    target_ = finger;
    // Low in the neck it belongs to the globe again, but a finger still above the neck's start
    // sends it back to the neck just below.
    if (place_ == place::neck && y > neck_start - 3) place_ = place::globe;
    const float far = distance(finger, globe);
    if (place_ == place::globe && far > room) {
        if (finger.y < neck_start) place_ = place::neck;
        else target_ = {globe.x + (finger.x - globe.x) * room / far, globe.y + (finger.y - globe.y) * room / far};
    }
}

void gas_bubble::step() {
    constexpr float pace = 0.07f, pace_to_middle = 0.11f, floor = 4;
    const bool squeezing = place_ == place::neck;
    const float to_x = squeezing ? 0 : target_.x;
    const float to_y = place_ == place::outside ? target_.y : std::min(target_.y, floor);
    // Each frame covers a share of what is left: at 0.07, a distance of 100 shrinks to 93, then to
    // about 86.5. In the neck x heads for 0 at a quicker pace, whatever the finger does sideways.
    x += (to_x - x) * (squeezing ? pace_to_middle : pace);
    y += (to_y - y) * pace;
    if (place_ != place::outside && y < neck_left) leave_neck();
    squeeze();
    if (place_ == place::outside && !table_.busy && table_.is_at(table_.place_of(*this), "bubble")) go_into_pot();
}

// Thinnest half way up the neck.
void gas_bubble::squeeze() {
    constexpr float half = (neck_start - neck_end) / 2;
    // At y -65.5 the way is 0, aiming at scales of 0.4 and 0.7; at either end of the neck it is 1,
    // aiming at full size. 30% of the difference is made up per frame.
    const float way = place_ == place::neck ? std::min(1.f, std::abs((neck_start - y - half) / half)) : 1;
    x_scale += (0.4f + 0.6f * way - x_scale) * 0.3f;
    y_scale += (0.7f + 0.3f * way - y_scale) * 0.3f;
}

void gas_bubble::leave_neck() {
    place_ = place::outside;
    outside_.insert(*this);
    table_.item("device_3")->to_front();
}

// Over the pot, however far it has followed: it goes on by itself, through the neck if need be.
void gas_bubble::let_go(point finger) {
    // The finger's place decides, not that of the bubble, which may still lag behind.
    const point at = table_.to_local(parent()->to_content(finger));
    if (table_.is_at(at, "bubble") || table_.is_on_pot(at)) {
        target_ = parent()->to_local(table_.to_content(potion_making::place("drop_points", "bubble")));
        // From the globe, the neck state is needed to keep x in the middle on the way up;
        // otherwise it would head straight for the pot.
        if (place_ == place::globe) place_ = place::neck;
    } else if (place_ == place::outside) {
        target_ = over_neck;
        sounds::play_sound("ball_drop");
    }
}

void gas_bubble::go_into_pot() {
    // It may arrive after the finger has let go, so the touch is given up only if the bubble still
    // holds it.
    if (engine::touch::focus() == this) table_.hint.let_go();
    // Without this, the next step would move the bubble again after the pot has taken it.
    engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
    touch = nullptr;
    table_.hint.close("bubble");
    sounds::play_sound("ball_use");
    table_.pot().take_gas(*this);
    taken();
}

}  // namespace potion_making
