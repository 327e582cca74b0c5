/*
 * Lets a finger pull a paper towel down until it tears off and becomes a room item of its own.
 * Touches move the towel; a tear hands out the item and sends count_event, and the handler of that
 * event reads the room's counter to hide the towel or slide in the next. A destroyed towel sends
 * the same event, so that an empty holder can fill again. can_touch_ stays false from a tear until
 * the next towel has slid in.
 */
#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/hand_out.hpp"
#include "game/rooms/room_object.hpp"

namespace {

constexpr int most_towels = 4;
constexpr float tears_at = 17, shadow_above = 14;  // points
constexpr double slide_time = 250;                 // ms
constexpr auto count_event = "check_paper_towel";  // {new_paper}: one was torn off; without: one is gone

// A towel hangs out of it, and tears off under the finger that pulls it.
class towel_holder : public engine::mortal {
public:
    explicit towel_holder(room_item& item);

private:
    void check_paper_towel(const engine::event* event);
    void slide_in();
    void place(float y);
    void touched(const item_event& event);
    void new_towel(const item_event& event);

    room_item& item_;
    engine::display_object &towel_, &shadow_;
    // Initialised from towel_, so it must stay declared after it.
    const float rest_y_;
    std::optional<float> towel_end_y_;             // on screen
    bool can_touch_ = false;
};

towel_holder::towel_holder(room_item& item)
    : item_(item), towel_(item.part("towel")), shadow_(item.part("towel_shadow")), rest_y_(towel_.y) {
    item.touch_must_end = true;  // the finger pulls the towel out from under itself
    item.on_touch = [this](const item_event& event) { touched(event); };
    item.post_create_next_frame = [this] {
        engine::events::listen(*this, count_event, [this](const engine::event& event) { check_paper_towel(&event); });
        check_paper_towel(nullptr);
    };
}

void towel_holder::check_paper_towel(const engine::event* event) {
    const bool empty = item_.room_ref->counters["paper_towel"] >= most_towels;
    // Read before the next line overwrites it: a towel that comes back after the holder was empty
    // has to slide in even without new_paper.
    const bool was_hidden = !towel_.visible;
    towel_.visible = shadow_.visible = !empty;
    if (empty) can_touch_ = false;
    else if (!event) can_touch_ = true;
    else if (event->fields.value("new_paper", false) || was_hidden) slide_in();
}

void towel_holder::slide_in() {
    place(rest_y_ - 10);
    towel_.y_scale = shadow_.y_scale = 0.5f;
    item_.create_transition("towel", towel_, {.y = rest_y_, .y_scale = 1, .time = slide_time,
                                              .on_complete = [this] { can_touch_ = true; }});
    item_.create_transition("shadow", shadow_, {.y = rest_y_ - shadow_above, .y_scale = 1, .time = slide_time});
}

void towel_holder::place(float y) {
    towel_.y = y;
    shadow_.x = towel_.x, shadow_.y = y - shadow_above;
}

void towel_holder::touched(const item_event& event) {
    if (!can_touch_) return;
    if (event.began()) return item_.cancel_transition("towel"), item_.cancel_transition("shadow");
    if (event.ended()) {
        item_.create_transition("towel", towel_, {.y = rest_y_, .time = slide_time});
        item_.create_transition("shadow", shadow_, {.y = rest_y_ - shadow_above, .time = slide_time});
        return;
    }
    // Measured once, at the first pull, since the towel's lower edge then moves along with the
    // finger.
    if (!towel_end_y_) towel_end_y_ = towel_.content_bounds().y_max;
    const float pull = event.y - *towel_end_y_;
    place(rest_y_ + std::max(pull, 0.0f));
    // With the end at 200, a finger at 210 draws the towel 10 down, at 217 it still holds, and
    // beyond that it tears.
    if (pull <= tears_at) return;
    new_towel(event);
    engine::events::dispatch({count_event, {{"new_paper", true}}});
}

void towel_holder::new_towel(const item_event& event) {
    // Further moves of the same finger are ignored from here on, or each would tear off another
    // towel.
    can_touch_ = false;
    const engine::box drawn = towel_.content_bounds();
    item_placement towel;
    towel.name = item_.room_ref->get_unique_idx("paper_towel_");
    towel.id = "paper_towel";
    towel.def = item_.params.def.empty() ? "hall" : item_.params.def;
    if (hand_out(item_, towel, {drawn.centre().x, drawn.y_max}, event))
        sounds::play_sound(engine::random_int(1, 2) == 1 ? "wc_paper_tearoff_1" : "wc_paper_tearoff_2");
}

}  // namespace

void add_towel_holder_functions(room_item& holder) { holder.own<towel_holder>(holder); }

void add_paper_towel_functions(room_item& towel) {
    towel.on_destroy = [&towel] {
        towel.room_ref->set_state(towel.idx, nullptr);
        engine::events::dispatch({count_event});
    };
}
