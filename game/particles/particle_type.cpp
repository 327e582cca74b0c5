/*
 * Fills a particle type from JSON and derives the values that are used in each step. Both `read`
 * and `set` end in `prepare`, which keeps the per-millisecond values in line with the per-second
 * ones; code that writes such a field directly has to call `prepare` itself.
 */
#include "game/particles/particle_type.hpp"

#include "engine/clock.hpp"
#include "engine/stage.hpp"

namespace {

using engine::json;

// A single name stands for a list of one.
json as_list(std::string_view property, json value) {
    const bool is_list = property == "imagePath" || property == "sounds" || property == "frames";
    return is_list && !value.is_array() ? json::array({std::move(value)}) : value;
}

// A plain field always has a value. The more specialised overloads below win for optionals and
// vectors, so `set` refuses those while they are empty.
template <class T>
bool has_value(const T&) { return true; }
template <class T>
bool has_value(const std::optional<T>& field) { return field.has_value(); }
template <class T>
bool has_value(const std::vector<T>& field) { return !field.empty(); }

engine::blend_mode blend_of(std::string_view name) {
    if (name == "add") return engine::blend_mode::add;
    if (name == "screen") return engine::blend_mode::screen;
    if (name == "multiply") return engine::blend_mode::multiply;
    return engine::blend_mode::normal;
}

}  // namespace

void particle_type::read(json properties) {
    for (auto& [property, value] : properties.items()) value = as_list(property, std::move(value));
    record::read(*this, properties);
    prepare();
}

bool particle_type::set(std::string_view property, json value) {
    bool found = false;
    value = as_list(property, std::move(value));
    each_field([&](std::string_view name, auto& field) {
        if (name == property && has_value(field)) found = record::read_field(field, value);
    });
    if (found) prepare();
    return found;
}

void particle_type::prepare() {
    if (scaleStart <= 0) scaleStart = 0.0001f;
    // Derived from the source fields and never from earlier results, so this may run any number of
    // times: a `velocityStart` of 200 gives 0.2 each time.
    vs = velocityStart / 1000, vv = velocityVariation / 1000, vc = velocityChange / 1000, rc = rotationChange / 1000;
    fi = fadeInSpeed / 1000, fo = fadeOutSpeed / 1000, si = scaleInSpeed / 1000, so = scaleOutSpeed / 1000;
    we = weight / 1000;
    blend = blend_of(blendMode);
}

colour_channels particle_type::next_colour() {
    if (spawnColors.empty()) return colorStart;
    const auto count = int(spawnColors.size());
    if (spawnColorSteps == 0) return spawnColors[engine::random_int(0, count - 1)];
    // With two colours and 4 steps, particles 0 to 3 take parts 0, 0.25, 0.5 and 0.75 of the way
    // to the second colour, particle 4 has the second itself, and particle 8 is back at the first.
    const int step = coloured++;
    const int now = step / spawnColorSteps;
    const float part = float(step % spawnColorSteps) / float(spawnColorSteps);
    const auto &from = spawnColors[now % count], &to = spawnColors[(now + 1) % count];
    colour_channels blended;
    for (int i = 0; i < 3; ++i) blended[i] = from[i] + (to[i] - from[i]) * part;
    return blended;
}

engine::box particle_type::bounds() const {
    engine::box area = engine::screen::play_area();
    if (drawArea) area = {(*drawArea)[0], (*drawArea)[1], (*drawArea)[2], (*drawArea)[3]};
    return {area.x_min - drawAreaMargin, area.y_min - drawAreaMargin, area.x_max + drawAreaMargin,
            area.y_max + drawAreaMargin};
}
