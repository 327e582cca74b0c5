/*
 * Lets the player pull a sheet out of its holder until it tears and becomes an item of its own.
 * Each tear sends an event to all holders of that kind of sheet, this one too; they compare the
 * room's count with their limit and either hide their sheet or slide in a fresh one. A torn-off
 * sheet sends the same event when it is destroyed, so an empty holder can fill up again.
 */
#include "game/items/common/tear_off.hpp"

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/hand_out.hpp"
#include "game/rooms/room_object.hpp"

namespace {

constexpr float tears_at = 17;                     // points
constexpr double slide_time = 250;                 // ms

// {new_paper}: one was torn off; without: one is gone
std::string count_event(const std::string& sheet) { return "check_" + sheet; }

class paper_holder : public engine::mortal {
public:
    paper_holder(room_item& item, tear_off paper);

private:
    void check(const engine::event* event);
    void slide_in();
    void place(float pull);
    void touched(const item_event& event);
    void tear(const item_event& event);
    float edge(const engine::box& drawn) const { return paper_.upwards ? drawn.y_min : drawn.y_max; }

    room_item& item_;
    const tear_off paper_;
    engine::display_object &sheet_, &crease_;
    const engine::point crease_at_;                // from the sheet on, as they are drawn
    const float rest_y_, away_;                    // away_: 1 downwards, -1 upwards
    std::optional<float> edge_;                    // on screen, at rest
    bool can_touch_ = false;
};

paper_holder::paper_holder(room_item& item, tear_off paper)
    : item_(item), paper_(std::move(paper)), sheet_(item.part(paper_.part)),
      crease_(item.part(paper_.part + "_shadow")), crease_at_{crease_.x - sheet_.x, crease_.y - sheet_.y},
      rest_y_(sheet_.y), away_(paper_.upwards ? -1 : 1) {
    item.touch_must_end = true;  // the finger pulls the sheet out from under itself
    item.on_touch = [this](const item_event& event) { touched(event); };
    item.post_create_next_frame = [this] {
        engine::events::listen(*this, count_event(paper_.sheet), [this](const engine::event& event) { check(&event); });
        check(nullptr);
    };
}

// Null means the first look, which takes things as they are without sliding. With a limit of 3, a
// count of 3 hides the sheet. Once the count is 2 again, a hidden sheet slides in, while one that
// was still on show stays put.
void paper_holder::check(const engine::event* event) {
    const bool empty = item_.room_ref->counters[paper_.sheet] >= paper_.most;
    const bool was_hidden = !sheet_.visible;
    sheet_.visible = crease_.visible = !empty;
    if (empty) can_touch_ = false;
    else if (!event) can_touch_ = true;
    else if (event->fields.value("new_paper", false) || was_hidden) slide_in();
}

void paper_holder::slide_in() {
    // A negative pull puts the sheet on the far side of its resting place: with `comes_from` 30
    // and tearing downwards, it starts 30 points above.
    place(-paper_.comes_from);
    sheet_.y_scale = crease_.y_scale = 0.5f;
    // Only arrival allows touching, so a sheet can't be torn halfway in.
    item_.create_transition("sheet", sheet_, {.y = rest_y_, .y_scale = 1, .time = slide_time,
                                              .on_complete = [this] { can_touch_ = true; }});
    item_.create_transition("crease", crease_, {.y = rest_y_ + crease_at_.y, .y_scale = 1, .time = slide_time});
}

void paper_holder::place(float pull) {
    sheet_.y = rest_y_ + away_ * pull;
    crease_.x = sheet_.x + crease_at_.x, crease_.y = sheet_.y + crease_at_.y;
}

void paper_holder::touched(const item_event& event) {
    if (!can_touch_) return;
    // A slide back that still runs would work against the finger.
    if (event.began()) return item_.cancel_transition("sheet"), item_.cancel_transition("crease");
    if (event.ended()) {
        item_.create_transition("sheet", sheet_, {.y = rest_y_, .time = slide_time});
        item_.create_transition("crease", crease_, {.y = rest_y_ + crease_at_.y, .time = slide_time});
        return;
    }
    // Measured at the very first pull, while the sheet is still at rest, and kept from then on,
    // because the edge moves with the sheet.
    if (!edge_) edge_ = edge(sheet_.content_bounds());
    // The pull counts from the edge to the finger. With the edge at 200 and tearing downwards, a
    // finger at 190 moves nothing, at 210 the sheet follows by 10, and at 218 it tears.
    const float pull = away_ * (event.y - *edge_);
    place(std::max(pull, 0.0f));
    if (pull <= tears_at) return;
    // The new item is handed out before the holders are told to count. They are told even if that
    // failed, since this holder is locked now and only a new sheet sliding in unlocks it.
    tear(event);
    engine::events::dispatch({count_event(paper_.sheet), {{"new_paper", true}}});
}

void paper_holder::tear(const item_event& event) {
    can_touch_ = false;
    const engine::box drawn = sheet_.content_bounds();
    item_placement sheet;
    sheet.name = item_.room_ref->get_unique_idx(paper_.sheet);
    sheet.id = paper_.sheet;
    sheet.def = item_.params.def;
    // Both ends of the range can be drawn, hence the -1; the list needs at least one sound.
    if (hand_out(item_, sheet, {drawn.centre().x, drawn.y_max}, event))
        sounds::play_sound(paper_.sounds[std::size_t(engine::random_int(0, int(paper_.sounds.size()) - 1))]);
}

}  // namespace

void add_tear_off(room_item& holder, tear_off paper) { holder.own<paper_holder>(holder, std::move(paper)); }

void add_torn_off_functions(room_item& sheet) {
    sheet.on_destroy = [&sheet] {
        // The state is cleared first, so that holders who hear the event don't find the sheet
        // still recorded.
        sheet.room_ref->set_state(sheet.idx, nullptr);
        engine::events::dispatch({count_event(sheet.id)});
    };
}
