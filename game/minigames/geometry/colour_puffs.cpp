/*
 * Scatters smoke pictures over the marked cells of a grid and lets each go off after its own
 * delay. The constructor fills a store of invisible pictures; rise() picks cells, rise_at() places
 * and tints a picture from take(), and the end of each puff returns its picture to the store.
 */
#include "game/minigames/geometry/colour_puffs.hpp"

#include "engine/clock.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/minigames/common/puff.hpp"

namespace geometry {

using engine::point, engine::random_int;

colour_puffs::colour_puffs() {
    constexpr std::size_t store = 100;
    while (children().size() < store) free_.emplace_back(add_puff());
}

void colour_puffs::rise(const std::vector<std::string>& rows, point size, engine::colour tint) {
    constexpr int of_hundred = 19, wave = 10;
    // The cell width comes from the first row alone, so there must be at least one row, and it
    // must not be empty.
    const point cell{size.x / float(rows.front().size()), size.y / float(rows.size())};
    int risen = 0;
    for (std::size_t row = 0; row < rows.size(); ++row)
        for (std::size_t column = 0; column < rows[row].size(); ++column) {
            if (rows[row][column] != '1' || random_int(1, 100) > of_hundred) continue;
            const point middle{(float(column) + 0.5f) * cell.x - size.x / 2, (float(row) + 0.5f) * cell.y - size.y / 2};
            // The factor runs from 1 to 10 and starts again: the first puff waits 1 to 50, the
            // tenth 10 to 500.
            rise_at(middle, cell, tint, (risen++ % wave + 1) * random_int(1, 50));
        }
}

engine::image& colour_puffs::add_puff() {
    auto& made = add<engine::image>(dirs_def::effects + "smoke.png", 55, 50);
    made.alpha = 0;
    return made;
}

engine::image& colour_puffs::take() {
    // A drained store grows by one picture, which joins it after its puff.
    if (free_.empty()) return add_puff();
    engine::image& first = *free_.front();
    free_.pop_front();
    return first;
}

void colour_puffs::rise_at(point cell, point cell_size, engine::colour tint, double delay) {
    const auto about = [](float middle, float size) {
        const int half = int(size / 2);
        return middle + float(random_int(-half, half));
    };
    auto& puff = take();
    puff.x = about(cell.x, cell_size.x), puff.y = about(cell.y, cell_size.y);
    puff.tint = tint;
    ::puff(puff, {}, delay, [this, &puff] { free_.emplace_back(puff); });
}

}  // namespace geometry
