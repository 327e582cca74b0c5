/*
 * Runs three lidded bins as one object. A lid is open for the player's choice in opened_doors, for
 * something held over it or for something falling, and check alone turns these reasons into
 * pictures and sound. Waste goes from take to fall_in, where it either ends in the bin or returns
 * to the room through throw_out; falling goes up once at the start and down once at either end.
 * The single bins only pass their calls on to the common object.
 */
#include "game/items/cafeteria/sorting_bins.hpp"

#include <algorithm>
#include <cmath>

#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/bin.hpp"
#include "game/items/common/doors.hpp"
#include "game/rooms/fall_in_front.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

namespace {

// The order is that of the bins, since take compares a thing's kind with the entry at the bin's
// number.
constexpr const char* kinds[] = {"trash_paper", "trash_plastic", "trash_bio"};
constexpr float above_lids = -85, opening = -55, depth = 50, small = 0.4f;
constexpr double glide = 200, fall_time = 430, shuts_after = 250;  // ms

// Numbers run from 0 in the code and from 1 in the part names, so number 0 is "lid1".
std::string lid_name(int number) { return "lid" + std::to_string(number + 1); }
std::string kind_of(const room_item& item) { return item.properties.value("kind", ""); }

}  // namespace

sorting_bins::sorting_bins(room_item& item) : item_(item) {
    // Has to come before the first check, which reads opened_doors by number.
    item.opened_doors.resize(lids_.size());
    item.open_door = [this](int number, bool on, bool no_anim) {
        item_.opened_doors[std::size_t(number)] = on;
        check(number, no_anim);
    };
    item.on_touch = [this](const item_event& event) {
        if (!event.ended() || !event.part) return;
        // The id in the part's data counts from 1, and a part without one stands for the first
        // bin.
        const int number = item_.part_data(event.part->name).value("id", 1) - 1;
        item_.open_door(number, !item_.opened_doors[std::size_t(number)]);
    };
    for (int number = 0; number < int(lids_.size()); ++number) check(number, true);
}

// While something is held over one of them, only that one opens for it.
void sorting_bins::offer(int number, bool on, bool no_anim) {
    // The lid that was left loses its held_over and is checked without animation or sound; it
    // still stays open if the player opened it or something is falling in. With on false the
    // others aren't touched.
    for (int other = 0; on && other < int(lids_.size()); ++other)
        if (std::exchange(lids_[other].held_over, false) && other != number) check(other, true);
    lids_[number].held_over = on;
    check(number, no_anim);
}

void sorting_bins::check(int number, bool no_anim) {
    lid& lid = lids_[number];
    const bool open = item_.opened_doors[std::size_t(number)] || lid.held_over || lid.falling > 0;
    // Only a change of the result turns the door or makes a sound, so a reason may come or go
    // unnoticed while another keeps the lid open.
    if (open == lid.open) return;
    lid.open = open;
    turn_door(item_, {.opened = {lid_name(number) + "_opened"}, .closed = {lid_name(number) + "_closed"}}, open, no_anim);
    if (!no_anim) sounds::stop_play_sound(sound_, open ? "trash_bin_open" : "trash_bin_close");
}

insert_answer sorting_bins::take(room_item& waste, int number, const insert_request& request) {
    const bool is_waste = std::ranges::find(kinds, kind_of(waste)) != std::end(kinds);
    if (!is_waste || refuses_ || !item_.layer("inside") || !item_.accepts(waste)) return {};
    // What the bins already hold isn't taken again, which would raise falling twice for one thing.
    if (item_.items.contains(waste.idx)) return {};
    const float x = item_.part(lid_name(number) + "_closed").x;
    const insert_answer answer{insert_answer::inserted, item_.to_content({x, above_lids})};
    // Nothing has been changed up to here, so a mere question leaves no trace.
    if (request.check_only) return answer;

    const bool belongs_here = kind_of(waste) == kinds[number];
    // Only what belongs here is taken for good; the rest is just held, because throw_out gives it
    // back to the room.
    if (belongs_here) take_for_good(item_, waste, item_);
    else hold_in_bin(item_, waste, item_);
    // Raised before held_over is cleared, so the check below finds a reason to keep the lid open.
    // It is a count because several things can fall at once.
    ++lids_[number].falling;
    lids_[number].held_over = false;
    check(number);
    waste.create_transition("drop", waste, {.x = x, .y = above_lids, .time = glide,
                                            .shape = engine::easings::out_sine,
                                            .on_complete = [this, &waste, number, belongs_here] {
                                                fall_in(waste, number, belongs_here);
                                            }});
    return answer;
}

void sorting_bins::fall_in(room_item& waste, int number, bool belongs_here) {
    item_.layer("inside")->insert_in_place(waste);
    auto landed = [this, &waste, number, belongs_here] {
        sounds::play_sound(belongs_here ? "trash_bin_accept" : "trash_bin_deny");
        // Leaves falling raised, so the lid is still open when the waste comes out again; the
        // timer in throw_out lowers it.
        if (!belongs_here) return throw_out(waste, number);
        end_in_bin(item_, waste);
        --lids_[number].falling;
        check(number);
    };
    const auto& bounds = item_.control_data.insert_bounds;
    // Without a drop_y this is -55 + 50 = -5; with a drop_y of -70 it would be -20.
    const float bottom = (bounds ? bounds->drop_y.value_or(opening) : opening) + depth;
    // Shrinks a mirrored thing without turning it round: an x_scale of -1 becomes -0.4.
    waste.create_transition("drop", waste, {.y = bottom, .x_scale = std::copysign(small, waste.x_scale),
                                            .y_scale = small, .time = fall_time, .on_complete = landed});
}

void sorting_bins::throw_out(room_item& waste, int number) {
    auto out = [this, &waste, number] {
        waste.busy = false;
        waste.dont_save_me = false;
        // Makes take refuse everything while the thing is let go, so that the bins can't catch
        // again what they are throwing out.
        refuses_ = true;
        fall_in_front(waste, item_, waste.to_content({}));
        refuses_ = false;
        engine::start_timer(item_, shuts_after, [this, number] {  // one for each thing that it throws out
            --lids_[number].falling;
            check(number);
        });
    };
    waste.create_transition("drop", waste, {.y = above_lids, .x_scale = std::copysign(1.0f, waste.x_scale),
                                            .y_scale = 1, .time = glide, .shape = engine::easings::in_sine,
                                            .on_complete = out});
}

void add_sorting_bins_functions(room_item& bins) { bins.own<sorting_bins>(bins); }

// One of the three, so that the room can hold things over it.
void add_sorting_bin_functions(room_item& bin) {
    auto all = [&bin] {
        room_item* three = bin.room_ref->find("bin");
        // Null in a room without "bin"; the single bin then refuses waste and opening it does
        // nothing.
        return three ? three->owned<sorting_bins>() : nullptr;
    };
    // The id has to begin with a number from 1 to 3, because number is used as an index without a
    // further test.
    const int number = std::atoi(bin.id.c_str()) - 1;
    bin.insert_item = [all, number](room_item& waste, const insert_request& request) {
        auto* bins = all();
        return bins ? bins->take(waste, number, request) : insert_answer();
    };
    bin.open = [all, number](bool on, bool no_anim) {
        if (auto* bins = all()) bins->offer(number, on, no_anim);
    };
}

}  // namespace cafeteria
