/*
 * Turns the finger's movement into strokes. The pestle is either over the bowl, where it moves
 * freely, or in it, where the walls and the ground hold it; the two states go with two groups, so
 * that the bowl's front covers it only when it is inside. A stroke is reported at once, but the
 * work is finished only when the player lets go.
 */
#include "game/minigames/potion_making/pestle.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/potion_making/carrying.hpp"

namespace potion_making {

pestle::pestle(engine::group& in_bowl, engine::group& over_bowl, hints& hint)
    : in_bowl_(in_bowl), over_bowl_(over_bowl), hint_(hint) {
    x = 5.4f, y = 4.8f, rotation = -35;
    add_image({.image = dirs_def::potion_making + "device01_stick.png", .anchor_y = 1}, *this);
}

void pestle::get_ready() {
    create_transition("move", *this, {.x = 0, .y = -32, .rotation = 0, .time = 500, .on_complete = [this] {
        // Hint and touch come only now: a drag during the rise would work against the transition.
        over_bowl_.insert(*this);
        hint_.open("stick");
        hint_.next();
        engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { lean(); });
        touch = [this](const engine::touch_event& e) { return on_touch(e); };
    }});
}

// Each frame takes 5% of what is left, so the turn starts fast and ends softly.
void pestle::lean() { rotation += (end_rotation_ - rotation) * 0.05f; }

bool pestle::on_touch(const engine::touch_event& e) {
    if (!hint_.is_held(e)) return true;
    if (e.phase == engine::touch_phase::began) {
        // Both are kept so that the pestle moves by as much as the finger does, and doesn't jump
        // to it.
        start_ = {x, y}, finger_ = {e.x, e.y};
        sounds::play_sound("pestle_pickup");
    } else if (is_lifted(e)) {
        release();
    } else {
        move_to({start_.x + e.x - finger_.x, start_.y + e.y - finger_.y});
    }
    return true;
}

// Over the bowl it goes wherever the finger is; in it, between the walls and down to the ground.
void pestle::move_to(engine::point finger) {
    constexpr float mouth = 26, wall = 11, rim = -20, ground = 22, lifted = 3, struck = 19;
    const float before = y;
    if (!is_in_bowl_) {
        // It gets in only from above, moving down past the rim near the middle. Between -20 and -4
        // the direction decides: down goes in, up comes out.
        is_in_bowl_ = std::abs(finger.x) < mouth && before < finger.y && finger.y > rim && before < 0;
        if (is_in_bowl_) in_bowl_.insert(*this);
    } else if (finger.y < before && finger.y < -4) {
        is_in_bowl_ = false;
        over_bowl_.insert(*this);
    }
    x = is_in_bowl_ ? std::clamp(finger.x, -wall, wall) : finger.x;
    y = is_in_bowl_ ? std::min(finger.y, ground) : finger.y;
    end_rotation_ = is_in_bowl_ ? 0.65f * x - 0.5f : 0;
    // A stroke needs a full lift. Down to 20 counts; up to 5 and down again doesn't, but up to 2
    // and down again does.
    can_pummel_ |= finger.y < lifted;
    if (!is_in_bowl_ || finger.y <= struck || !can_pummel_ || done_ == strokes) return;
    can_pummel_ = false;
    sounds::play_sound("pestle_use_1");
    pummel(++done_);
}

// Let go too early, it glides back to where it was picked up, and the strokes done so far still
// count.
void pestle::release() {
    end_rotation_ = 0;
    if (done_ < strokes)
        return glide_back(*this, start_, [this] {
            is_in_bowl_ = false;
            over_bowl_.insert(*this);
            sounds::play_sound("pestle_drop");
        });
    engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
    hint_.close("stick");
    finished();
}

}  // namespace potion_making
