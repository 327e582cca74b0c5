/*
 * Lines up entries on a scrolling shelf, lets them grow one after the other, and tells a choice
 * from a push along the shelf. A derived menu adds its things with add_entry, registers those that
 * may be picked with can_be_chosen, and asks is_chosen_by about their touches. The registered ones
 * keep their order, in which remind looks for one to point at. go_out stops the reminding, slides
 * the menu down and destroys it.
 */
#include "game/minigames/common/shelf_menu.hpp"

#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/breathe.hpp"
#include "game/minigames/common/hint_hand.hpp"

namespace easings = engine::easings;

namespace {
constexpr float apart = 15;
}

shelf_menu::shelf_menu(std::string entry_sound, double sound_delay)
    : entry_sound_(std::move(entry_sound)), sound_delay_(sound_delay) {
    const auto screen = engine::screen::play_area();
    x = screen.centre().x, y = 292.5f;
    add_image({.image = dirs_def::ui + "shelf.png"}, *this);
    shelf_ = add_item<engine::scroll_view>("shelf", *this, engine::scroll_view_params{
        .width = screen.width(), .height = 120, .horizontal = true, .vertical = false, .right = apart,
        .friction = 0.8f, .steep = 0.7f});   // a small hand that pushes it along swings up a little
    shelf_->y = -30;
}

engine::group& shelf_menu::add_entry(float width) {
    auto& entry = shelf_->content().add<engine::group>();
    // content_width is the right edge of what is there so far. From a width of 0, two entries 100
    // wide get their centres at 65 and 180, and the width grows to 115 and then 230.
    entry.x = shelf_->content_width + apart + width / 2;
    shelf_->content_width = entry.x + width / 2;
    entry.to_back();                             // the first one lies in front
    enter(entry, width);
    return entry;
}

void shelf_menu::enter(engine::group& entry, float width) {
    entry.set_scale(0.0001f);
    // Entries added together start after 1, 201 and 401 ms, and so on.
    engine::start_transition(entry, {
        .x_scale = 1, .y_scale = 1, .time = 400, .delay = entries_++ * 200.0 + 1, .shape = easings::out_bounce,
        .on_start = [this, &entry, width] {
            // Measured when the entry starts to grow, not when it is added, since the shelf may
            // have been pushed along by then. entry.x counts within the content, whose own offset
            // has to be added.
            const float at = entry.x + shelf_->content().x;
            if (at + width / 2 <= 0 || at - width / 2 >= shelf_->clip_size->x) return;  // out of sight
            engine::start_timer(entry, sound_delay_, [this] { sounds::play_sound(entry_sound_); });
        },
        .on_complete = [&entry] { breathe(entry); }});
}

void shelf_menu::can_be_chosen(engine::group& entry) {
    // One timer serves all entries, so only the first to be registered starts it.
    if (choosable_.empty()) create_timer("remind", 5000, [this] { remind(); }, 0);
    choosable_.emplace_back(entry);
}

bool shelf_menu::is_chosen_by(const engine::touch_event& e) const {
    // The upward pull is tested first, because a touch that isn't one is offered to the shelf, and
    // what the shelf takes over chooses nothing. A pull counts only when the finger is lifted, not
    // when the touch is cancelled.
    const bool pulls = e.y < e.y_start && shelf_->is_pulled_out(e);
    if (!pulls && shelf_->takes_over(e)) return false;
    return is_tap(e) || (pulls && e.phase == engine::touch_phase::ended);
}

void shelf_menu::remind() {
    constexpr float above_foot = 55, whole = 40;
    const auto screen = engine::screen::play_area();
    const auto is_in_sight = [&](const auto& entry) {
        const float at = entry->to_content({}).x;
        return at > screen.x_min + whole && at < screen.x_max - whole;
    };
    const auto seen = std::ranges::find_if(choosable_, is_in_sight);
    if (seen == choosable_.end() || shelf_->moving()) return;
    engine::point at = to_local((*seen)->to_content({}));
    at.y -= above_foot;
    // A way from a place to itself makes the hand press there for 200 ms without moving, which
    // looks like a tap.
    add_item<hint_hand>("hand", *this).show({at, at}, 200);
}

void shelf_menu::go_out() {
    cancel_timer("remind");
    if (auto* hand = item<hint_hand>("hand")) hand->hide();
    create_transition("out", *this, {.y = engine::screen::play_area().y_max + 100, .shape = easings::out_sine,
                                     .on_complete = [this] { destroy(); }});
}
