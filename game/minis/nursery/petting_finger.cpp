/*
 * Turns the touches of one finger on an incubator into patting, rubbing off, scrolling or a tap. A
 * begun touch clears the stroke time, the first real move sets it, and the lifted finger reads it
 * to tell a tap from a stroke. Whether the pet is being patted is kept in the pet itself: move
 * sets it, stop clears it and leaves the pet alone.
 */
#include "game/minis/nursery/petting_finger.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/hint.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

using engine::touch_phase;

namespace {
constexpr float finger_stroke = 0.005f;    // of cream, a move
constexpr float still = 5;                 // points
}  // namespace

bool petting_finger::touch(const engine::touch_event& event) {
    const bool is_filling = place_.wishes.is_filling();
    // Only the beginning of a touch can be turned down. One that is under way when the cloud
    // starts to fill is still taken, but does nothing more.
    if (event.phase == touch_phase::began && (place_.edit_mode() || is_filling)) return false;
    if (!is_held(event) || is_filling) return true;  // the finger has done its work
    if (event.phase == touch_phase::began) strokes_since_ = {};
    else if (event.phase == touch_phase::moved) move(event);
    else if (event.phase == touch_phase::ended) tap(event);
    else if (event.phase == touch_phase::cancelled) stop();
    return true;
}

void petting_finger::move(const engine::touch_event& event) {
    mini* pet = place_.pet();
    const bool on_cloud = event.target != place_.item.item("touch_rect");
    // A touch that began on something other than touch_rect never pats, even when the finger
    // slides over the pet later.
    if (!pet || on_cloud) return void(lets_scroll(event));  // there is nothing to pat
    if (!event.target->hit(event.target->to_local({event.x, event.y}))) {
        let_go();
        return stop();
    }
    // Measured from where the touch began, not from the last move: 3 points across and 4 down make
    // 5, which is enough, while 3 and 3 make about 4.2 and do nothing.
    if (std::hypot(event.x - event.x_start, event.y - event.y_start) < still) return;
    if (!strokes_since_) strokes_since_ = engine::clock::game_ms();
    if (pet->playing_with_toy) return;
    // Cream gets its turn only when there was no lather to rub. Once the pet is bare the touch is
    // given up, so that the same stroke doesn't run on into patting.
    if (care::rub_lather(place_) || care::rub_cream(place_, finger_stroke)) {
        if (!care::is_covered(*pet)) let_go();
        return;
    }
    if (!pet->needed_need.empty()) return refuse();
    // Moves come in quick succession; the exchange lets only the first of them start the
    // animation.
    if (!std::exchange(pet->is_patted, true)) pet->set_animation("grooming_start");
}

// Not only a tap whose finger has rolled.
bool petting_finger::has_stroked() const {
    // A stroke of exactly 500 ms is still a tap, one of 501 ms is not. Without a real move there
    // is no stroke time and the answer is false.
    constexpr double a_moment = 500;       // ms
    return strokes_since_ && engine::clock::game_ms() - *strokes_since_ > a_moment;
}

void petting_finger::refuse() {
    // The empty timer is only a pause: while it runs, further moves don't make the pet shake its
    // head again.
    if (place_.item.timers["refusal"].running()) return;
    care::shake_head(*place_.pet());
    place_.item.create_timer("refusal", 1000, [] {});
}

void petting_finger::let_go() { engine::touch::set_focus(nullptr); }

void petting_finger::stop() {
    mini* pet = place_.pet();
    if (!pet) return;
    // The exchange stands first so that the mark is cleared in any case, also when the pet is
    // covered.
    if (std::exchange(pet->is_patted, false) || care::is_covered(*pet)) care::leave_alone(*pet);
}

void petting_finger::tap(const engine::touch_event& event) {
    mini* pet = place_.pet();
    if (!place_.data) {
        sounds::play_sound("incubator_minie_touch_end");
        if (const room_item* map = place_.item.room_ref->find("map")) hint_at_button(*map);
    } else if (!pet) {
        if (place_.data->is_ripe() || !is_stroke(event)) place_.tap_egg();  // who pulls at an egg asks for no price
    } else if (place_.wishes.all_came_true() && !has_stroked()) {
        // Only a short touch says goodbye. After a longer stroke the branches below end the
        // patting instead, so a pet with all its wishes fulfilled can still be stroked.
        place_.say_goodbye();
    } else if (pet->is_patted || care::is_covered(*pet)) {
        stop();
    } else if (!pet->playing_with_toy) {
        pet->needed_need.empty() ? pet->set_animation("excited") : care::shake_head(*pet);
    }
}

}  // namespace nursery
