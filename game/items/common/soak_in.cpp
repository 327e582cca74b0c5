/*
 * Brings a drop's fading and shrinking forward so that they end about when it reaches the field's
 * lower edge; what was due earlier stays as it was.
 */
#include "game/items/common/soak_in.hpp"

#include <algorithm>
#include <cmath>

#include "game/particles/lib_pyrrix.hpp"

void soak_in(particle& drop, const fx_field& field) {
    const double fade = drop.PType->fo ? 1 / std::abs(drop.PType->fo) : 0;
    const float way = std::max(0.0f, field.y + field.size->y / 2 - drop.object->y), speed = drop.ySpeed;
    // Solves way = speed * t + weight * t * t / 2 in a form that doesn't divide by the weight: way
    // 100, speed 100, weight 0 give 1.
    const double fall = 2 * way / (speed + std::sqrt(speed * speed + 2 * drop.weight * way));
    const double end = lib_pyrrix::now() + std::max(0.0, fall - fade);
    drop.scaleOutTime = std::min(drop.scaleOutTime, end);
    drop.fadeOutTime = std::min(drop.fadeOutTime, end);
}
