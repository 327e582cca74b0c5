#include "game/items/cafeteria/bar_piece.hpp"

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "engine/transitions.hpp"
#include "game/display/image_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/food.hpp"
#include "game/rooms/item_records.hpp"
#include "game/ui/lib_easings.hpp"

namespace cafeteria {

static float jitter() { return float(engine::random_int(-10, 10)) / 10; }

bar_piece::bar_piece(const std::string& id, engine::point place, bool with_shadow) {
    name = id;
    x = place.x + jitter(), y = place.y + jitter();
    rest_y_ = y;
    const auto& parts = item_definitions::of("cafeteria").find(id).parts;  // first the shadow, then the food
    if (with_shadow) {
        shadow_ = &add_image(parts.at(0), *this);
        shadow_->touchable = false;
        shadow_y_ = shadow_->y, shadow_alpha_ = shadow_->alpha;
    }
    add_image(parts.at(1), *this);
}

void bar_piece::fall_in(double delay) {
    is_falling_ = true;
    y = -engine::screen::play_area().height() - 50;
    cast_shadow();
    engine::start_transition(*this, {.y = rest_y_,
                                     .time = 500,
                                     .delay = delay,
                                     .shape = lib_easings::myOutBounceOnce,
                                     .on_start = [volume = item_reset_fall_volume()] {
                                         sounds::play_sound("item_reset_fall", {.factor = volume});
                                     },
                                     .on_step = [this] { cast_shadow(); },
                                     .on_complete = [this] { is_falling_ = false; }});
}

void bar_piece::cast_shadow() {
    if (!shadow_) return;
    const float height = rest_y_ - y, nearness = std::max(0.0f, 1 - height / engine::screen::play_area().height());
    shadow_->y = shadow_y_ + height;
    shadow_->set_scale(nearness);
    shadow_->alpha = nearness * shadow_alpha_;
}

}  // namespace cafeteria
