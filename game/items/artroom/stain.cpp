/*
 * Gives a stain its colour and shape, lets it pop up when placed, and shrinks it under the sponge.
 * Strokes keep the shrinking alive; when they cease, a timer stops it and the size reached is
 * stored. At half its drawn size the stain counts as clean, earns money and leaves the room.
 */
#include "game/items/artroom/stain.hpp"

#include <cmath>

#include "engine/display/sprite.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace artroom {

namespace {

constexpr float clean_at = 0.5f;               // of its drawn size
constexpr double shrinking = 500;              // ms from its drawn size to nothing

engine::colour paint(const room_item& item, int number) {
    const engine::json& rgbs = item.properties.at("rgbs");
    // Colours count from 1, and a number past the end takes the last: with four colours, 9 gives
    // the fourth.
    const engine::json& rgb = rgbs.at(std::clamp(number, 1, int(rgbs.size())) - 1);
    return {rgb[0], rgb[1], rgb[2]};
}

}  // namespace

stain::stain(room_item& item) : item_(item) {
    const engine::json& record = item.params.data;
    const int color = record.value("color", 1), frame = record.value("frame", 1);
    auto& spot = item.part<engine::sprite>("stain");
    spot.tint = paint(item, color);
    // The sheets hold shine and stain in pairs: shape 3 uses frame 6 here and frame 5 for the
    // shine.
    spot.set_frame(2 * frame);
    item.part<engine::sprite>("stain_shine").set_frame(2 * frame - 1);
    item.count_idx = count_idx(color);
    item.place = [this] { pop_up(); };
}

void stain::pop_up() {
    // The size to grow to must be read before the scale is set to its small start.
    const float size = item_.x_scale;
    item_.set_scale(0.2f);
    item_.alpha = 0.5f;
    item_.create_transition("grow", item_, {.x_scale = size, .y_scale = size, .time = 300.0 * size});
    item_.create_transition("fade", item_, {.alpha = 1, .time = 100, .shape = engine::easings::in_sine});
}

void stain::wipe() {
    // Set again by every stroke, so the stain stops about 50 ms after the last one.
    item_.create_timer("stop", 50, [this] { stop(); });
    // A shrink under way goes on as it is; starting it again would set its time anew with each
    // stroke.
    if (item_.transitions["grow"].running()) return;
    item_.create_transition("grow", item_, {.x_scale = clean_at, .y_scale = clean_at,
                                            .time = std::abs(item_.x_scale - clean_at) * shrinking,
                                            .on_complete = [this] { clean(); }});
}

// Its record is what brings it back, so that holds the size.
void stain::stop() {
    item_.cancel_timer("stop");
    item_.cancel_transition("grow");
    item_.room_ref->set_state(item_.idx, {{"scale", item_.x_scale}});
}

void stain::clean() {
    room_object& room = *item_.room_ref;
    play_effect("finish_clean", *room.layer("floor"), {item_.x, item_.y});
    sounds::play_sound("get_goal_cleaning");
    economy::earn(0.002);
    // Comes last, because the item owns this object and both may go with it.
    room.stains.remove_floor_stain(item_);
}

void add_stain_functions(room_item& item) { item.own<stain>(item); }

}  // namespace artroom
