/*
 * A sheet laid on the slot is taken over by insert, slides in, and is then drawn down by shred
 * while strips fall and the pile below grows. When the cut is over, done_with destroys the sheet.
 * If two sheets are inside at the check 250 ms after a cut begins, everything halts and the button
 * flashes. Holding the button lets the cutting go on, and letting go halts it again, or clears the
 * jam once no sheet is left. sheets_ and error_ tie these steps together.
 */
#include <algorithm>

#include "game/frame/sounds.hpp"
#include "game/items/common/bin.hpp"
#include "game/items/common/corners.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/paper.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/replay.hpp"
#include "game/rooms/room_object.hpp"

namespace hall {

namespace {

// The pile is full after 6 * 2 = 12 sheets.
constexpr int strip_pictures = 3, pile_pictures = 6, sheets_a_picture = 2;
constexpr engine::corners fed{.x1 = 3, .y1 = 5, .x2 = -3, .x3 = 3, .x4 = -3, .y4 = 5};

// Cuts what is laid into its slot. A second sheet jams it until the player holds its button.
class shredder {
public:
    explicit shredder(room_item& item);

private:
    insert_answer insert(room_item& sheet, const insert_request& request);
    void shred(room_item& sheet);
    void tremble(room_item& sheet);
    void drop_strips();
    void done_with(room_item& sheet);
    void check_paper_jam();
    void set_bottom_papers(int n);
    void pause_shred(bool pause);
    void activate_button(bool on);
    bool button_touched(const item_event& event);
    engine::picture& strips(int k) { return item_.part<engine::picture>("strips_" + std::to_string(k)); }

    room_item& item_;
    // A sheet can vanish while it is listed, so each entry is tested before use.
    std::vector<engine::ref<room_item>> sheets_;   // being cut
    // progress_ counts the sheets whose strips have landed; strips_id_ runs from 1 to 3 and names
    // the picture that falls next.
    int progress_ = 0, strips_id_ = 1;
    const float strips_bottom_;
    float last_strips_x_ = 0;
    // error_ lasts from the jam until the button is let go with no sheet left, and insert refuses
    // everything meanwhile. pushed_ marks a press that began during a jam.
    bool error_ = false, pushed_ = false;
    engine::play_id sound_;
};

// strips(1) already needs item_, which works because item_ is declared before strips_bottom_. The
// resting height has to be read before drop_strips first moves a picture.
shredder::shredder(room_item& item) : item_(item), strips_bottom_(strips(1).y) {
    item.insert_item = [this](room_item& sheet, insert_request request) { return insert(sheet, request); };
    item.part("button").touch = [this](const engine::touch_event& event) { return button_touched(event); };
    // The name matches the one drop_strips remembers, so replaying it brings the pile back.
    item.replays["set_bottom_papers"] = replay::from([this](int n) { set_bottom_papers(n); });
    item.on_destroy = [] { end_effect("shreder_particles"); };
    for (int k = 1; k <= pile_pictures; ++k) {
        auto& pile = item.part("papers_" + std::to_string(k));
        // Visible but fully transparent, since set_bottom_papers changes only the alpha.
        pile.visible = true;
        pile.alpha = 0;
    }
}

insert_answer shredder::insert(room_item& sheet, const insert_request& request) {
    // The empty answer means refused: a jam, no paper layer, an item that isn't accepted or isn't
    // paper, or one whose idx is already inside.
    if (error_ || !item_.layer("paper") || !item_.accepts(sheet) || !sheet.owned<paper>() ||
        item_.items.contains(sheet.idx))
        return {};
    const insert_bounds& bounds = *item_.control_data.insert_bounds;
    const float drop_y = bounds.drop_y.value_or(0);
    const insert_answer taken{insert_answer::inserted, item_.to_content({0, drop_y})};
    // Nothing has been changed up to here, so asking costs nothing; below, the sheet is taken for
    // good.
    if (request.check_only) return taken;

    take_for_good(item_, sheet, item_);
    sheet.state<paper>().shreding = true;
    sheet.always_rotate = false;
    // The sheet first flies to the slot in 200 ms. Only then does it move into the paper layer and
    // go down by depth, the way from drop_y to the upper edge of the inner bounds.
    auto slide_in = [this, &sheet, depth = bounds.inside().box.y_min - drop_y] {
        item_.layer("paper")->insert_in_place(sheet);
        // Counted from the moment it slides in, so a sheet on its way already makes the check of
        // an earlier one find a jam.
        sheets_.push_back(sheet);
        sheet.create_transition("drop", sheet,
                                {.y = sheet.y + depth, .time = 80,
                                 .on_complete = while_alive(item_, sheet, [this, &sheet] { shred(sheet); })});
    };
    sheet.create_transition(
        "drop", sheet,
        {.x = 0, .y = drop_y, .rotation = 0, .time = 200, .shape = engine::easings::out_sine,
         .on_complete = while_alive(item_, sheet, slide_in)});
    return taken;
}

void shredder::shred(room_item& sheet) {
    sounds::stop_play_sound(sound_, "shredder_on");
    tremble(sheet);
    // The sheet sinks by its own height in 1300 ms, and its end is what triggers done_with.
    sheet.create_transition("shread_in", sheet, {.y = sheet.y + sheet.content_bounds().height(), .time = 1300,
                                                 .on_complete = while_alive(item_, sheet, [this, &sheet] {
                                                     done_with(sheet);
                                                 })});
    activate_button(true);
    drop_strips();
    play_effect("shreder_particles", item_, {0, -56});
    item_.create_timer("check_paper_jam", 250, [this] { check_paper_jam(); });
}

// Two loops swing the sheet from one small extreme to the other. Their 8 * 500 ms and 8 * 200 ms
// both outlast the 1300 ms cut, and pause_shred halts them under the names given here.
void shredder::tremble(room_item& sheet) {
    auto& picture = sheet.part<engine::picture>("item");
    picture.corners.x1 = 0.25f, picture.corners.x4 = -0.25f;
    sheet.create_transition("sheer", picture,
                            {.numbers = {{&picture.corners.x1, -0.25f}, {&picture.corners.x4, 0.25f}},
                             .time = 500,
                             .shape = engine::easings::continuous_loop,
                             .iterations = 8});
    sheet.rotate_group->rotation = -0.4f;
    sheet.create_transition("scale", *sheet.rotate_group, {.rotation = 0.4f, .time = 200,
                                                           .shape = engine::easings::continuous_loop, .iterations = 8});
}

void shredder::done_with(room_item& sheet) {
    // The entry goes before the sheet is destroyed, and entries of vanished sheets go with it, so
    // that an empty list really means nothing is being cut.
    std::erase_if(sheets_, [&](const auto& other) { return !other || other == &sheet; });
    item_.destroy_item(sheet.idx);
    if (!sheets_.empty()) return;
    // Also ends the flashing of a jam, but error_ stays set until the button is let go.
    activate_button(false);
    engine::audio::fade_out(item_.sound_channel, 300);
}

// The strips come down in the belly, bend on the pile and fade when they are needed again.
void shredder::drop_strips() {
    engine::picture& falling = strips(strips_id_);
    const std::string name = "strips_" + std::to_string(strips_id_);
    // The picture may still be falling, bending or fading from its last turn, and those
    // transitions would fight the new fall.
    item_.cancel_transition(name);
    item_.cancel_transition("strips_fade_" + std::to_string(strips_id_));
    falling.visible = true;
    falling.alpha = 1;
    falling.corners = {};
    // The sides alternate: 2, -2, 2 and so on.
    falling.x = last_strips_x_ = last_strips_x_ > 0 ? -2 : 2;
    falling.y = strips_bottom_ - falling.h;
    auto land = [this, &falling, name] {
        // The pile grows on landing, not on insertion, so it waits too when a jam halts the fall.
        // What is remembered is progress_, after the clamp.
        set_bottom_papers(progress_ + 1);
        item_.remember("set_bottom_papers", progress_);
        item_.create_transition(name, falling, {.numbers = corners_to(falling.corners, fed), .time = 200});
    };
    item_.create_transition(name, falling, {.y = strips_bottom_, .time = 1400, .on_complete = land});
    // Goes 1, 2, 3 and back to 1. The next picture fades out already now, to be free for the next
    // sheet.
    strips_id_ = strips_id_ % strip_pictures + 1;
    item_.create_transition("strips_fade_" + std::to_string(strips_id_), strips(strips_id_),
                            {.alpha = 0, .time = 300, .shape = engine::easings::in_sine});
}

void shredder::check_paper_jam() {
    // One sheet alone never jams.
    if (sheets_.size() < 2) return;
    error_ = true;
    pause_shred(true);
    engine::audio::fade_out(sound_, 200);
    item_.create_timer("flash_error", 500, [this, tick = 0]() mutable {
        const bool lit = ++tick % 2;
        show_either(item_, lit, "button_on", "button_off");
    }, 0);
}

void shredder::set_bottom_papers(int n) {
    progress_ = std::max(n, 0);
    for (int k = 1; k <= pile_pictures; ++k) {
        const std::string name = "papers_" + std::to_string(k);
        // With 3 sheets the first picture gets 1.5, clamped to 1, the second 0.5 and the third
        // -0.5, clamped to 0. Beyond 12 the count goes on but the look stays.
        const float part = float(progress_ - sheets_a_picture * (k - 1)) / sheets_a_picture;
        item_.create_transition(name, item_.part(name), {.alpha = std::clamp(part, 0.0f, 1.0f), .time = 250,
                                                          .shape = engine::easings::in_sine});
    }
}

// Reaches transitions by name, so a renamed one in tremble, shred or drop_strips would run on
// through a jam. The sliding in and the fading of strips aren't halted.
void shredder::pause_shred(bool pause) {
    auto halt = [pause](game_object& owner, const std::string& name) {
        engine::transition& running = owner.transitions[name];
        pause ? running.pause() : running.resume();
    };
    for (auto& sheet : sheets_)
        if (sheet) for (auto name : {"sheer", "scale", "shread_in"}) halt(*sheet, name);
    for (int k = 1; k <= strip_pictures; ++k) halt(item_, "strips_" + std::to_string(k));
}

void shredder::activate_button(bool on) {
    // Cancelled first, or the next flash would overwrite the look set here.
    item_.cancel_timer("flash_error");
    show_either(item_, on, "button_on", "button_off");
}

// Held, the button cuts on; let go after the last sheet it clears the jam.
bool shredder::button_touched(const item_event& event) {
    if (event.began()) {
        // Outside a jam the press isn't taken.
        if (!error_ || !item_.enabled) return false;
        // The release has to come back to this button, as it alone halts the cutting again or
        // clears the jam.
        engine::touch::set_focus(event.part, event.finger);
        pushed_ = true;
        pause_shred(false);
        item_.hold_sound(sounds::play_sound("shredder_error_push", {.loops = -1}));
    } else if (event.ended() && std::exchange(pushed_, false)) {
        engine::audio::fade_out(item_.sound_channel, 150);
        // Sheets are left, so the jam stays and the next press goes on from here.
        if (!sheets_.empty()) return pause_shred(true), true;
        error_ = false;
        activate_button(false);
    }
    return true;
}

}  // namespace

void add_shreder_functions(room_item& item) { item.own<shredder>(item); }

}  // namespace hall
