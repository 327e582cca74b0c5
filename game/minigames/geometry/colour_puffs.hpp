// Puffs of colour that rise from the sheet when the player takes another paper. They come from a store of pictures, so
// that a change of colour costs next to nothing.
#pragma once

#include <deque>

#include "engine/display/picture.hpp"
#include "game/display/game_object.hpp"

namespace geometry {

class colour_puffs : public game_object {
public:
    colour_puffs();
    // One for some of the cells that are marked in `rows`; together these cover a piece of `size` round the origin.
    void rise(const std::vector<std::string>& rows, engine::point size, engine::colour tint);
    const char* kind() const override { return "colour_puffs"; }

private:
    engine::image& add_puff();
    engine::image& take();
    void rise_at(engine::point cell, engine::point cell_size, engine::colour tint, double delay);

    std::deque<engine::ref<engine::image>> free_;
};

}  // namespace geometry
