/*
 * Draws a finished potion with its shadow, its light and its flight, where the shadow lies in the
 * ground's group rather than in the bottle and so has to be matched to the bottle every frame.
 */
#include "game/minigames/potion_making/bottle.hpp"

#include "game/display/turning_shine.hpp"

namespace potion_making {

namespace easings = engine::easings;

bottle::bottle(const potion_def& potion, engine::group& ground) : potion_(potion) {
    items["potion"] = add<engine::image>(potion.picture(), potion.width, potion.height);
    shadow_ = ground.add<engine::image>(potion.shadow_picture(), potion.shadow_width, potion.shadow_height);
    shadow_->y = 56 + potion.shadow_offset_y;
    shadow_->visible = false;
    engine::events::each_frame(*this, engine::events::moment::late_update, [this] { cast_shadow(); });
}

void bottle::cast_shadow() {
    constexpr float first_seen = -20, way = 36;
    // At y -20 the shadow is still hidden, at -2 it has half its size and at 16 its full size,
    // unless shadow_max_scale stops it earlier.
    const float near = (y - first_seen) / way;
    shadow_->visible = near > 0 && visible;
    shadow_->x = x;
    shadow_->set_scale(std::clamp(near, 0.001f, potion_.shadow_max_scale));
}

void bottle::shine() {
    auto& light = add_item<turning_shine>("shine", *this);
    light.to_back();
    light.y = potion_.shine_offset;
    light.alpha = 0;
    light.set_scale(0.2f);
    // The light inherits the bottle's scale, and dividing by it cancels that: in a bottle at 0.5
    // it grows to 1.2 and looks like 0.6.
    const float full = 0.6f / x_scale;
    create_transition("shine", light, {.alpha = 0.4f, .x_scale = full, .y_scale = full, .time = 1000});
}

void bottle::fly_to(engine::point on_screen, double arrival) {
    touch = nullptr;
    const auto to = parent()->to_local(on_screen);
    // An arrival of 1600 means 600 ms of waiting and 1000 of flight.
    create_transition("fly", *this, {.x = to.x, .y = to.y, .rotation = -20, .x_scale = 0.2f, .y_scale = 0.2f,
                                     .time = 1000, .delay = arrival - 1000, .shape = easings::in_back});
}

}  // namespace potion_making
