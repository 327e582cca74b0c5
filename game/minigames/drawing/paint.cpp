/*
 * Reads a paint from a colour record and puts it on a picture, as a plain tint or as a gradient.
 */
#include "game/minigames/drawing/paint.hpp"

#include "game/frame/utils/helpers.hpp"

namespace drawing {

paint paint::read(const engine::json& record) {
    if (!record.at(0).is_array()) return {utils::rgb2lua(record), utils::rgb2lua(record)};
    return {utils::rgb2lua(record[0]), utils::rgb2lua(record.at(1))};
}

void paint::fill(engine::picture& picture, float brightness) const {
    const auto lit = [brightness](engine::colour c) {
        return engine::colour{c.r * brightness, c.g * brightness, c.b * brightness, c.a};
    };
    // Both are reset first, or a picture painted before would mix its old tint or gradient with
    // the new paint.
    picture.gradient_fill.reset();
    picture.tint = {};
    if (from == to) picture.tint = lit(from);
    else picture.gradient_fill = {lit(from), lit(to)};
}

}  // namespace drawing
