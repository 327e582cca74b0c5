/*
 * Tilts a thing while it is held and lets a stream run from its spout. A touch first tells all
 * that wait for this kind of drops, then starts the turn, and the stream begins when the turn is
 * complete. While the thing moves, it is shifted so that the drops still hit what waits. Letting
 * go stops the stream and the sound and turns everything back.
 */
#include "game/items/common/pouring.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/events.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/poured_on.hpp"
#include "game/rooms/room_object.hpp"

using engine::events::moment;

pouring::pouring(room_item& item, pouring_manner how) : item_(item), how_(std::move(how)), name_(item.idx) {
    if (how_.tilted.empty()) return;
    auto& tilted = item.part(how_.tilted);
    // Visible but clear from the start, since show_tilted() changes only the alpha.
    tilted.visible = true;
    tilted.alpha = 0;
}

pouring::~pouring() { end_flow({.destroy = true}); }

// Only in a hand: what the room itself puts down stays upright.
void pouring::touched(const item_event& event) {
    if (event.moved()) {
        item_.x += way_to_who_waits();
        return;
    }
    // A touch that ends before sound_after has passed must not be followed by the sound.
    item_.cancel_timer("pouring sound");
    if (event.began() && !event.forced) begin();
    else back();
}

void pouring::begin() {
    // Before the stream, so that the fields stand where the things are now when the first drops
    // fall.
    tell_who_waits();
    if (how_.sound_after == 0) sound_on();
    else item_.create_timer("pouring sound", how_.sound_after, [this] { sound_on(); });
    const float border = item_.properties.value("pours_right_from", 0.0f);
    to_right_ = how_.right && item_.x > border;
    tilt();
    if (how_.right) engine::events::each_frame(*this, moment::enter_frame, [this, border] {
        // Crossing the border tilts it to the other side; the old stream runs until that turn is
        // done and flow() replaces it.
        if (to_right_ != (item_.x > border)) to_right_ = !to_right_, tilt();
    });
}

void pouring::tilt() {
    show_tilted(true, how_.tilt_time);
    const float side = to_right_ ? -1 : 1;
    for (const std::string& part : how_.turning) item_.part(part).x_scale = side;
    // The sign follows the side: a tilt of -60 on the left is 60 on the right.
    turn(how_.tilt * side, how_.tilt_time, [this] { flow(); });
}

void pouring::back() {
    engine::events::stop_each_frame(*this, moment::enter_frame);
    end_flow({.stop = true});
    item_.fade_sound(how_.sound_fade);
    show_tilted(false, how_.back_time);
    for (const std::string& part : how_.turning) item_.part(part).x_scale = 1;
    turn(how_.turning.empty() ? item_.p_r.value_or(0) : 0, how_.back_time);
}

// The whole thing turns under the name by which the room lays it down, so that one of them wins.
void pouring::turn(float angle, double time, std::function<void()> then) {
    auto start = [&](const std::string& name, engine::display_object& part) {
        // The exchange hands the callback to the first part only, so flow() runs once however many
        // parts turn.
        item_.create_transition(name, part, {.rotation = angle, .time = time, .shape = engine::easings::out_sine,
                                             .on_complete = std::exchange(then, {})});
    };
    if (how_.turning.empty()) start("rotate", *item_.rotate_group);
    for (const std::string& part : how_.turning) start("tilt " + part, item_.part(part));
}

void pouring::show_tilted(bool on, double time) {
    if (how_.tilted.empty()) return;
    item_.create_transition("resting", item_.part(how_.resting), {.alpha = on ? 0 : 1, .time = time});
    item_.create_transition("tilted", item_.part(how_.tilted), {.alpha = on ? 1 : 0, .time = time});
}

// ---- the stream ----

void pouring::flow() {
    end_flow({.stop = true});
    const auto& spout = to_right_ ? *how_.right : how_.left;
    services::preset_options stream{.play = true, .group = item_.room_ref->layer("front"), .target = item_,
                                    .target_offset_x = spout.at.x, .target_offset_y = spout.at.y, .name = name_,
                                    .id = spout.id};
    if (const auto pictures = item_.properties.find("particle_def"); pictures != item_.properties.end())
        stream.data["images"] = *pictures;
    services::lib_particles.preset(how_.effect, stream);
}

void pouring::end_flow(services::preset_options how) const {
    how.name = name_;
    // Both spouts, because to_right_ may have changed since the stream began.
    for (const auto& spout : {std::optional(how_.left), how_.right})
        if (spout) how.id = spout->id, services::lib_particles.preset(how_.effect, how);
}

void pouring::sound_on() {
    if (how_.sounds.empty()) return;
    const int one = engine::random_int(0, int(how_.sounds.size()) - 1);
    item_.fade_sound(how_.sound_fade);
    // Either one sound loops without end, or each plays once and the next is drawn when it has run
    // out. One that was cut short draws none.
    item_.hold_sound(sounds::play_sound(how_.sounds[std::size_t(one)], {
        .loops = how_.mixes_sounds ? 0 : -1, .fade_in = how_.sound_rise, .owner = *this,
        .on_complete = [this](bool completed) { if (completed && item_.is_focus) sound_on(); }}));
}

void pouring::tell_who_waits() {
    waiting_.clear();
    for (const auto& [name, thing] : item_.room_ref->items_array)
        if (auto* waits = thing ? thing->owned<poured_on>() : nullptr; waits && waits->by == how_.gives) {
            waits->expect(how_.drops);
            waiting_.emplace_back(waits);
        }
}

// Drops fall far beyond the middle, by which a child aims. So they go on falling onto what waits until the middle has
// passed that, too; then the thing catches up with the finger.
float pouring::way_to_who_waits() const {
    constexpr float flight = 15;           // outwards from the spout
    const engine::point spout = item_.to_content((to_right_ ? *how_.right : how_.left).at);
    const float middle = item_.content_bounds().centre().x;
    // With the middle at 300 and a left spout at 240, drops land at 240 - 15 = 225 and reach is
    // 75.
    const float falls_at = spout.x + std::copysign(flight, spout.x - middle), reach = middle - falls_at;
    float nearest = 2 * std::abs(reach);
    for (const auto& waits : waiting_) {
        const engine::box field = waits ? waits->place() : engine::nowhere;
        if (field.y_max < spout.y) continue;
        const float inset = field.width() / 3;
        // Aims at the inner third of the field: one from 280 to 322 has 294 to 308, so from 225
        // the way is 69.
        const float way = std::clamp(falls_at, field.x_min + inset, field.x_max - inset) - falls_at;
        if (way == 0) return 0;
        // Only ways towards the middle count; the thing is never pushed further outwards.
        if (way * reach > 0) nearest = std::min(nearest, std::abs(way));
    }
    // The shift grows with the way up to reach, then shrinks to 0 at twice that, so the thing
    // never jumps as a field comes near. With a reach of 75, a way of 69 shifts by 69, one of 120
    // by 30, and with nothing near it is 150 - 150 = 0.
    return std::copysign(std::min(nearest, 2 * std::abs(reach) - nearest), reach);
}

void add_pouring(room_item& item, pouring_manner how) {
    auto& stream = item.own<pouring>(item, std::move(how));
    // This takes the item's on_touch, so a handler set before is replaced.
    item.on_touch = [&stream](const item_event& event) { stream.touched(event); };
}
