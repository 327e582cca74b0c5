/*
 * Turns touches on the can into pouring. A touch that begins prepares two particle streams, one at
 * the opening and one in the water; moves over the tank tip the can, start its rattle and play
 * both streams, and moves elsewhere stop them. The flags for tipping and rattling keep repeated
 * moves from starting the same thing again. They are separate because the sound may outlast the
 * pouring for a moment.
 */
#include "game/collections/aquarium/food_can.hpp"

#include "engine/clock.hpp"
#include "game/collections/aquarium/aquarium_tank.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/rooms/room_object.hpp"

using engine::json;

namespace {

constexpr auto effect = "food_can_particles";
constexpr auto in_water = "_inner", at_opening = "_outter";

// Works on its own copy of the options, so the stream's name set here does not reach the caller.
void both_streams(services::preset_options options) {
    for (const char* stream : {in_water, at_opening}) {
        options.name = stream;
        services::lib_particles.preset(effect, options);
    }
}

}  // namespace

food_can::food_can(room_item& item) : item_(item) {
    item.on_touch = [this](const item_event& event) { touched(event); };
    // Captures nothing of the can, as the streams are found by effect and stream name alone.
    item.on_destroy = [] {
        both_streams({.stop = true, .destroy = true});
        utils::print_debug("LIB AQUARIUM", "Destroy food can");
    };
}

void food_can::touched(const item_event& event) {
    auto* over = tank();
    if (event.began()) {
        item_.to_front();
        if (over) get_ready(*over);
    } else if (event.ended()) {
        stop();
        stop_rattling();
    } else if (over) {
        // Without a tank in the room, moves do nothing; with one, this is asked anew at each move.
        if (is_over(*over)) return pour(*over);
        stop();
        // Who comes back at once hears no break.
        if (rattles_ && !item_.timers["stop_shake"].running())
            item_.create_timer("stop_shake", 250, [this] { stop_rattling(); });
    }
}

aquarium_tank* food_can::tank() const {
    const auto* holder = item_.room_ref->find("aquarium");
    return holder ? holder->item<aquarium_tank>("aquarium") : nullptr;
}

// Not at its ends, where food would fall on the frame, nor down at the sand.
bool food_can::is_over(aquarium_tank& tank) const {
    const auto* frame = tank.item("frame");
    engine::box zone = (frame ? *frame : tank).content_bounds();
    // A frame from (0, 0) to (800, 500) leaves a zone from (70, 0) to (760, 420); it is enough
    // that the can's box touches it.
    zone.x_min += 70, zone.x_max -= 40, zone.y_max -= 80;
    return zone.touches(item_.content_bounds());
}

// One set of options serves both presets in turn, so the order matters: the stream at the opening
// is made before `draw_parent` is set, and the one in the water then gets the masked group of the
// tank.
void food_can::get_ready(aquarium_tank& tank) {
    services::preset_options stream{.group = *item_.room_ref->layer("front"), .target = item_, .target_offset_x = -13.5f,
                                    .target_offset_y = -3};
    if (item_.properties.contains("particle_def")) stream.data["images"] = item_.properties["particle_def"];
    stream.name = at_opening;
    stream.properties = {{"lifeTime", 200}};
    services::lib_particles.preset(effect, stream);
    stream.name = in_water;
    stream.draw_parent = tank.inside();
    stream.properties = {{"lifeTime", 1000}, {"weight", 0.001}, {"scaleOutDelay", 1000}, {"fadeOutDelay", 1000}};
    services::lib_particles.preset(effect, stream);
}

// The first food falls in front of everything; after a while it drifts back to where the fish are.
void food_can::pour(aquarium_tank& tank) {
    constexpr int moves_to_next_depth = 50;
    item_.cancel_timer("stop_shake");
    if (!std::exchange(rattles_, true)) item_.play_sound("food_dispenser_shake", {.loops = -1});
    if (!is_tipped_) tip(true);
    // Moves are counted on through later touches: the 50th sends the food to one of the bands 4 to
    // 6, the 100th draws again.
    if (++moves_ % moves_to_next_depth == 0)
        lib_pyrrix::GetParticleType(food)->DrawParent = tank.band(engine::random_int(4, 6));
    both_streams({.play = true});
}

// Ends the pouring but not the rattle, which `touched` ends at once on release or 250 ms after the
// can leaves the tank.
void food_can::stop() {
    if (!is_tipped_) return;
    tip(false);
    both_streams({.stop = true});
}

void food_can::stop_rattling() {
    // A timer left over would otherwise cut off a rattle that starts soon after.
    item_.cancel_timer("stop_shake");
    if (std::exchange(rattles_, false)) item_.fade_sound(250);
}

void food_can::tip(bool over) {
    // Set before the turn has run its 100 ms, so that moves meanwhile do not begin it again.
    is_tipped_ = over;
    item_.create_transition("rotate", item_.part("can"), {.rotation = over ? -120 : 0, .time = 100,
                                                          .shape = engine::easings::out_sine});
}
