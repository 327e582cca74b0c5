/*
 * Tilts the tube while it is held and lets it leak paint once it is kept still over the floor.
 * Touch events drive it: a began event tilts, moves go to squeeze, and the end releases. One
 * timer, stain_delay, serves two waits in turn, first for the drops and then for the stain, so a
 * quick move cancels whichever is running. If the room already holds enough stains of the colour,
 * the tube stays upright.
 */
#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/items/artroom/stain.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/debug_draw.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/room_object.hpp"

namespace artroom {

using engine::point;

namespace {

constexpr auto paint_drops = "tube_paint_drops";
constexpr point nozzle{-13, -18}, below{-30, 25};  // of the tilted tube: where paint comes out, and where it lands
constexpr float still = 5;                     // points between two events
constexpr double until_drops = 25, until_stain = 500;  // ms

int last_stain_frame = 0;                      // of any tube: two in a row never look alike

// Squeezed over the floor and held still, it leaves a stain there.
class paint_tube {
public:
    explicit paint_tube(room_item& item);

private:
    void touched(const item_event& event);
    void squeeze(const item_event& event);
    void release();
    void tilt(bool on);
    void drip();
    void stop_drops();
    void spill();

    bool is_full() const;
    bool is_over_floor() const;
    std::optional<point> get_stain_point() const;  // in the floor layer

    room_item& item_;
    // Must stay declared before color_ and stain_: members are initialised in this order, and both
    // of those read it.
    const room_stains::paint paint_;       // of its stains …
    const int color_;                      // … and of its drops; too many stains of that colour, and it stays shut
    const item_definition& stain_;
    bool rotated_ = false;
    point last_;                               // of the finger
};

paint_tube::paint_tube(room_item& item)
    : item_(item), paint_{item.properties.at("paint_stain").at("id"), item.properties.at("paint_stain").at("def")},
      color_(item.properties["paint_stain"].value("color", paint_.id)),
      stain_(item_definitions::of(paint_.def).find("stain")) {
    item.on_touch = [this](const item_event& event) { touched(event); };
    // Takes a copy of the colour instead of this, so the hook doesn't depend on the tube object
    // still being there.
    item.on_destroy = [id = color_] { end_effect(paint_drops, id); };
}

void paint_tube::touched(const item_event& event) {
    // The limit can be reached in the middle of a touch, by the tube's own stain; the next move
    // then sets it upright.
    if (event.ended() || (event.moved() && is_full())) release();
    else if (event.moved()) squeeze(event);
    else if (!is_full()) tilt(true);
    // Updated only after squeeze, which needs the point of the event before.
    last_ = {event.x, event.y};
    if (!event.ended()) debug_draw::aim(item_.to_content(below));
}

void paint_tube::squeeze(const item_event& event) {
    // A step of 3 by 4 is exactly 5 and still counts as still; 4 by 4 is about 5.7 and breaks off
    // the drops and the wait.
    if (std::hypot(event.x - last_.x, event.y - last_.y) > still) {
        item_.cancel_timer("stain_delay");
        stop_drops();
    }
    // Starts a wait only if none is running, so small movements don't put off the paint. After a
    // stain, the next move begins a new round.
    if (!item_.timers["stain_delay"].running()) item_.create_timer("stain_delay", until_drops, [this] { drip(); });
}

void paint_tube::release() {
    tilt(false);
    stop_drops();
    item_.cancel_timer("stain_delay");
}

void paint_tube::tilt(bool on) {
    // Does nothing if the tube already stands as asked, so release may be called at any time.
    if (std::exchange(rotated_, on) == on) return;
    // The tilted look must be visible before it turns; on the way back the upright one replaces it
    // only when the turn is over.
    if (on) show_either(item_, true, "tube_tilt", "tube");
    item_.create_transition("tilt", item_.part("tube_tilt"),
                            {.rotation = on ? -110.0f : 0.0f, .time = 100, .shape = engine::easings::out_sine,
                             .on_complete = [this, on] { show_either(item_, on, "tube_tilt", "tube"); }});
}

void paint_tube::drip() {
    // Without floor below no further wait is started, and the next move tries again after 25 ms.
    if (!is_over_floor()) return;
    services::lib_particles.preset(
        paint_drops, services::preset_options{.play = true, .group = *item_.room_ref->layer("front"), .target = item_,
                                        .target_offset_x = nozzle.x, .target_offset_y = nozzle.y, .id = color_});
    // Runs under the same name as the first wait, so a stain comes some 525 ms after the tube came
    // to rest.
    item_.create_timer("stain_delay", until_stain, [this] { spill(); });
}

void paint_tube::stop_drops() {
    services::lib_particles.preset(paint_drops, services::preset_options{.stop = true, .id = color_});
}

// The floor is checked again, as small movements during the wait may have carried the tube off it.
// The drops end even if no stain can be made.
void paint_tube::spill() {
    stop_drops();
    if (!is_over_floor()) return;
    const auto at = get_stain_point();
    if (!at) return;
    last_stain_frame = utils::different_random(stain_.properties.at("frames_count").get<int>(), last_stain_frame);
    // Shifted by up to 2 points each way, so that stains from the same spot don't cover each other
    // exactly.
    item_.room_ref->stains.add_color_stain(at->x + float(engine::random_int(-2, 2)),
                                           at->y + float(engine::random_int(-2, 2)), paint_, last_stain_frame);
    economy::earn(0.003);
    sounds::play_sound("paint_spill_" + std::to_string(engine::random_int(1, 3)));
}

bool paint_tube::is_full() const {
    // Uses the key that stain gives its items, so tubes of the same colour share one limit.
    return item_.room_ref->counters[stain::count_idx(color_)] >= def_constants.max_stains_count;
}

bool paint_tube::is_over_floor() const {
    const point at = item_.room_ref->layer("floor")->to_local(item_.to_content(below));
    return check_is_floor(*item_.room_ref, at.x, at.y, 5, 5, 1);
}

// Beside what stands there, if the whole stain finds its place.
std::optional<point> paint_tube::get_stain_point() const {
    room_object& room = *item_.room_ref;
    room_item& probe = room.floor_probe();     // where the paint lands
    auto& shape = probe.part<engine::rectangle>("probe");
    // The probe takes the size of a stain, 21 by 14.5 unless the definition says otherwise, so the
    // search looks for room for the whole of it.
    shape.w = stain_.properties.value("place_w", 21.0f), shape.h = stain_.properties.value("place_h", 14.5f);
    const landing found = calc_drop_point(room, probe, {.check_only = true, .snap_to_nearest_possible = true,
                                                        .also_check_top = true, .no_debug_draw = true});
    if (!found.on_floor) return {};
    // If the search names no x, the probe's own is kept. Up to the conversion below, the point is
    // in content coordinates.
    point to{found.x.value_or(probe.to_content({}).x), found.y};
    // Moves the stain clear of what it landed beside: half its width to the right or left, but its
    // full height downwards.
    if (found.side == landing::side::right) to.x += shape.w / 2;
    if (found.side == landing::side::left) to.x -= shape.w / 2;
    if (found.side == landing::side::down) to.y += shape.h;
    to = probe.parent()->to_local(to);
    // The shift may have pushed it off the floor, so the final place is checked at full size; if
    // it fails there is no stain.
    return check_is_floor(room, to.x, to.y, shape.w, shape.h, 1) ? std::optional(to) : std::nullopt;
}

}  // namespace

void add_tube_functions(room_item& tube) { tube.own<paint_tube>(tube); }

}  // namespace artroom
