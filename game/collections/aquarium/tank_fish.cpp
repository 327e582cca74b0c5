/*
 * Builds the parts common to all fish of the tank: definition, sprite and a random size, in that
 * order, as each needs the one before. The size scales the inner layer, which leaves the object's
 * own scale free for mirroring.
 */
#include "game/collections/aquarium/tank_fish.hpp"

#include <cmath>

#include "engine/clock.hpp"

namespace {

engine::sprite& add_sprite(game_object& to, const fish_def& def) {
    auto& sprite = add_image(def.sprite, to.add_layer("fish"));
    to.items["fish"] = sprite;
    return dynamic_cast<engine::sprite&>(sprite);
}

float any_size(const fish_def& def) {
    // Sizes are drawn in whole hundredths: 0.8 to 1 becomes 80 to 100.
    const auto percent = [](float part) { return int(std::lround(part * 100)); };
    return float(engine::random_int(percent(def.min_scale), percent(def.max_scale))) / 100;
}

}  // namespace

tank_fish::tank_fish(int fish) : def(*def_fish::find(fish)), sprite_(add_sprite(*this, def)), size_(any_size(def)) {
    id = std::to_string(fish);
    layer("fish")->set_scale(size_);
}

engine::point tank_fish::mouth(float ahead) const {
    const fish_mouth at = def.mouth.value_or(fish_mouth{sprite_.w / 2, 0});
    // The mouth lies in unscaled sprite points, but `ahead` does not grow with the size; the
    // transform turns and mirrors both.
    return local_transform()(engine::point{at.x * size_ + ahead, at.y * size_});
}
