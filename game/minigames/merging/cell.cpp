/*
 * Lets a physics body lead a face about: step() copies the body's place and rotation to the cell.
 * On a loose spring the body wanders between random spots; grab() tightens the spring for the
 * finger and release() loosens it again. merge_into() gives up the body, which also marks the cell
 * as merging, and from then on transitions move it.
 */
#include "game/minigames/merging/cell.hpp"

#include "engine/clock.hpp"
#include "game/rooms/unlock_shine.hpp"
#include "game/ui/ui_effects.hpp"

namespace merging {

namespace easings = engine::easings;
using engine::random_int;

namespace {
constexpr float loose = 0.1f, tight = 2;       // springs, swings a second
}

cell::cell(const definitions::level& level, engine::point at, engine::physics_world& in, const sheet& drawn)
    : level(level), body_(std::in_place, in, *this, at, level.radius) {
    idx = "cell_" + std::to_string(level.level);
    x = at.x, y = at.y;
    body_->set_spring(loose);
    body_->spin(engine::random_float(-15, 15));
    add_face(drawn);
    drift();
}

void cell::add_face(const sheet& drawn) {
    if (is_king()) {
        auto& shine = add_item<unlock_shine>("shine", *this);
        for (const char* ring : {"spin1", "spin2"}) {  // golden, since white is lost on the pale medium
            shine.item<engine::image>(ring)->blend = engine::blend_mode::normal;
            shine.item<engine::image>(ring)->tint = {1, 0.85f, 0.45f};
        }
        shine.set_scale(2);
        shine.start(true);
    }
    items["face"] = add_image(level.sheet, *this, drawn);
    ignore_pause = {"face"};
    auto& face = *item<engine::sprite>("face");
    face.set_frame(random_int(1, face.frame_count()));
    face.set_scale(0.01f);
    ui_effects::bounce(face, {.times = {100, 200, 200}, .scales_x = {0.5f, 1.1f, 1}, .scales_y = {0.7f, 0.92f, 1},
                              .easings = {"in_sine", "in_sine", "out_sine"}});
}

void cell::step() {
    // Without a body the cell is merging, and its transitions own x and y.
    if (!body_) return;
    const auto at = body_->place();
    x = at.x, y = at.y, rotation = body_->rotation();
}

void cell::push(engine::point force) {
    if (body_) body_->push(force);
}

// Its body doesn't wait for the end of the step.
void cell::destroy() {
    body_.reset();
    game_object::destroy();
}

// ---- merging -------------------------------------------------------------------------------------------------------

void cell::protect() {
    is_protected_ = true;
    create_timer("protection", 750, [this] { is_protected_ = false; });
}

bool cell::can_merge_with(const cell& other) const {
    const bool too_new = (is_protected_ || other.is_protected_) && !is_dragged_ && !other.is_dragged_;
    // Levels are compared by address, which works as long as each cell refers to the one list in
    // definitions::get(). Kings are refused since no level follows theirs.
    return !too_new && !is_king() && &level == &other.level && !is_merging() && !other.is_merging();
}

void cell::merge_into(engine::point place) {
    body_.reset();
    // The drift timer would otherwise reach for the body that is gone.
    cancel_timer("drift"), cancel_timer("rest");
    create_transition("move", *this, {.x = place.x, .y = place.y, .time = 300, .shape = easings::out_sine});
    // 150 ms of delay and 150 of shrinking end together with the move, at 300, when the dish
    // removes the cell.
    create_transition("shrink", *this, {.x_scale = 0.2f, .y_scale = 0.2f, .time = 150, .delay = 150,
                                        .shape = easings::out_sine});
}

// ---- moving --------------------------------------------------------------------------------------------------------

// Now and then to somewhere near.
void cell::drift() {
    // The timer renews itself even while the cell is dragged or rests, so the wandering resumes
    // once is_free() holds again.
    create_timer("drift", random_int(1000, 1500), [this] {
        if (is_free()) body_->stop();
        drift();
    });
    constexpr int far = 80;
    if (is_free()) body_->draw_to({x + float(random_int(-far, far)), y + float(random_int(-far, far))});
}

void cell::let_drift(bool on) { drifts_ = on; }

// Needs a body: the dish turns away touches on merging cells before it calls this.
void cell::grab() {
    is_dragged_ = true;
    drifts_ = false;
    cancel_timer("rest");
    body_->stop();
    body_->set_spring(tight);
}

void cell::drag_to(engine::point place) { body_->draw_to(place); }

void cell::release() {
    is_dragged_ = false;
    if (!body_) return;
    body_->set_spring(loose);
    // `drifts_` stays false from grab() until this fires, unless let_drift(true) comes first.
    create_timer("rest", 10000, [this] { drifts_ = true; });
}

}  // namespace merging
