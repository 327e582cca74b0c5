/*
 * Scatters short-lived particles over the cells of a region. burst() looks up the style of the
 * kind, draws lots for each cell, and lets add_particle() make a tinted picture or a spark for the
 * winners. Each particle goes to puff() with a staggered delay and is removed by the callback
 * given there.
 */
#include "game/minigames/coloring/burst.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "game/display/image_def.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minigames/common/puff.hpp"

using engine::random_int;

namespace coloring {

namespace {

struct burst_look {
    int threshold, cycle;                    // the higher, the more there are, and the longer they follow each other
    puff_look puff;
    engine::blend_mode blend;
};

const burst_look& look_of(burst_kind kind) {
    using enum engine::blend_mode;
    // Indexed by the value of burst_kind, so the rows must keep the order of that enum and a new
    // kind needs a row.
    static constexpr burst_look looks[] = {
        {20, 10, {30, 50, 10, 0.5f}, multiply},
        {40, 10, {30, 50, 10, 0.5f}, multiply},
        {40, 5, {40, 60, 0, 1}, normal},
        {15, 3, {60, 90, 0, 1}, add},
        {40, 5, {30, 50, 10, 1}, multiply},
    };
    return looks[int(kind)];
}

engine::picture& add_particle(burst_kind kind, const colored_region& state, engine::group& in) {
    if (kind == burst_kind::smoke || kind == burst_kind::rubbed_out || kind == burst_kind::pattern) {
        const std::string shape = "color" + std::to_string(state.pattern) + "_shape.png";
        auto& made = in.add<engine::image>(dirs_def::effects + (kind == burst_kind::pattern ? shape : "smoke.png"));
        made.tint = colour_of_swatch(state.color);
        return made;
    }
    const std::string sheet = dirs_def::effects + "sparkle_sparkle";
    auto& made = add_image({.sprite_data = sheet + ".json", .image = sheet + ".png"}, in);
    auto& spark = dynamic_cast<engine::sprite&>(made);
    // Starting at random frames keeps the sparks from twinkling in step.
    spark.set_frame(random_int(1, spark.frame_count()));
    static const engine::colour colours[] = {utils::rgb2lua(210, 40, 240), utils::rgb2lua(222, 201, 108), {}};
    // Glitter is numbered from 1, and the clamp keeps other values inside the table. Sparks of
    // light stay untinted.
    if (kind == burst_kind::glitter) spark.tint = colours[std::clamp(state.glitter, 1, 3) - 1];
    return spark;
}

}  // namespace

void burst(burst_kind kind, const colored_region& state, const color_page::grid& from, engine::group& in) {
    const auto& look = look_of(kind);
    // The chance falls with the square root of the cell count, so large regions aren't flooded:
    // for smoke 100 cells give about 19 particles and 400 about 38. The lower bound keeps the
    // range valid for an empty grid.
    const int one_of = std::max(1, int(10 * std::sqrt(float(from.cells.size()))));
    int number = 0;
    for (const engine::point cell : from.cells) {
        if (random_int(1, one_of) >= look.threshold) continue;
        auto& particle = add_particle(kind, state, in);
        particle.x = cell.x + from.cell_width * engine::random_float(-0.5f, 0.5f);
        particle.y = cell.y + from.cell_height * engine::random_float(-0.5f, 0.5f);
        particle.blend = look.blend;
        // The factor runs from 1 to the cycle and starts over, so a cycle of 10 allows delays up
        // to 500 ms and one of 3 up to 150, however many particles there are.
        puff(particle, look.puff, (1 + number++ % look.cycle) * random_int(1, 50),
             [&particle] { particle.remove(); });
    }
}

}  // namespace coloring
