/*
 * Shows an item's shadow, either at full size or shrinking and growing with a fall. attach() notes
 * the original height and opacity, from which each step works; set() ends any earlier following
 * before it starts anew. While following, the distance between the item's y and p_y gives offset,
 * scale and opacity, until it has come to rest or the steps run out.
 */
#include "game/rooms/fall_shadow.hpp"

#include <algorithm>
#include <cmath>

#include "engine/events.hpp"
#include "game/rooms/room_object.hpp"

namespace {
constexpr float nearly_nothing = 0.0001f;  // not 0: its bounds still have a place
constexpr int longest_fall = 300;          // steps

// It turns with what lies on its side: from there, the ground isn't below.
void lay(engine::group& lying, const room_item& item, float height, float scale) {
    const engine::group &own = *lying.parent(), &around = *item.parent();
    // Two points, the item's place and the one height below it, are brought into the item's own
    // turned system; their difference is the way to the ground there.
    const engine::point from = own.to_local(around.to_content({item.x, item.y})),
                        ground = own.to_local(around.to_content({item.x, item.y + height}));
    lying.x = ground.x - from.x, lying.y = ground.y - from.y;
    lying.set_scale(scale);
    lying.alpha = scale;
}
}  // namespace

void fall_shadow::attach(engine::group* shadow) {
    object_ = shadow;
    if (!shadow) return;
    original_y_ = shadow->y;
    original_alpha_ = shadow->alpha;
}

void fall_shadow::set(bool on, bool follow_fall) {
    on_ = on;
    // Otherwise a fall still being followed would overwrite the new state at the next frame.
    stop();
    if (!object_) return;
    engine::group* lying = item_.layer("shadow_h");
    const bool lies = lying && item_.rotation_now() == item_.lying_angle();  // not: leans in a glass
    // At most one of the two shadows is visible: this one if the item is turned exactly to its
    // lying angle, else the upright one.
    if (lying) lying->visible = on && lies;
    object_->visible = on && !lies;
    if (!on) return object_->set_scale(nearly_nothing);
    if (follow_fall) return follow();
    // Undoes what lay() has set during an earlier fall.
    if (lying) lying->x = lying->y = 0, lying->alpha = 1, lying->set_scale(1);
    if (item_.toggle_shadow_time) {
        item_.create_transition("shadow_scale", *object_,
                                {.x_scale = 1, .y_scale = 1, .time = *item_.toggle_shadow_time});
    } else {
        object_->set_scale(1);
    }
}

void fall_shadow::follow() {
    steps_ = 0;
    landed_ = false;
    last_height_.reset();
    start_y_ = item_.y;
    engine::events::each_frame(*this, engine::events::moment::exit_frame, [this] { follow_each_step(); });
}

void fall_shadow::stop() { engine::events::stop_each_frame(*this, engine::events::moment::exit_frame); }

void fall_shadow::follow_each_step() {
    if (++steps_ >= longest_fall || !object_ || !item_.parent()) return stop();
    const engine::group* around = item_.parent();
    const bool rests_here = (item_.parent_obj && (around == item_.parent_obj->layer("inside") ||
                                                  around == item_.parent_obj->inside_layer.get())) ||
                            around == item_.room_ref->layer(item_.floor_layer);
    // While it is neither on the floor layer nor inside its container the shadow all but vanishes,
    // but following goes on, as it may still get there.
    if (!item_.p_y || !rests_here) return object_->set_scale(nearly_nothing);

    const float height = std::abs(*item_.p_y - item_.y);
    object_->y = original_y_ + height;
    if (item_.drop_shadow_by_x && item_.rotation_now() == -90) {
        // For an item turned by -90 the way down runs along its own x: an offset of 30 becomes x
        // -30, y 0.
        object_->x = -object_->y;
        object_->y = 0;
    }
    if (last_height_ && *last_height_ < height) landed_ = true;  // it bounced
    // After a bounce the first fall no longer counts and the divisor is 50.
    const float whole_fall = landed_ ? 0 : std::abs(*item_.p_y - start_y_);
    // Halfway down a fall of 200 the scale is 0.5; at a height of 190 it would be 0.05 and is held
    // at 0.1. After a bounce, a height of 10 gives 0.8.
    const float scale = std::max(0.1f, 1 - height / std::max(50.0f, whole_fall));
    object_->set_scale(scale);
    object_->alpha = scale * original_alpha_;
    if (engine::group* lying = item_.layer("shadow_h"); lying && lying->visible) lay(*lying, item_, height, scale);
    // Two steps in a row at 0 are needed, because a single one may be the low point of a bounce.
    if (height == 0 && last_height_ == 0.0f) stop();
    last_height_ = height;
}
