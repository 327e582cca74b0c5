// The sheet of paper that becomes a solid: pieces that are cut off one by one, each along a line of dots, until only
// the net is left.
#pragma once

#include "game/minigames/geometry/colour_puffs.hpp"
#include "game/minigames/geometry/definitions.hpp"

namespace geometry {

class sheet : public game_object {
public:
    sheet(const definitions::solid& solid, int color);

    void take_color(int color);                  // also while a line is being cut
    void puff();                                 // of that colour

    // Lines and their dots count from 0, in the order in which they are cut.
    void show_dots(std::size_t line);
    void fill_dot(std::size_t line, std::size_t dot);  // the scissors have come so far
    void hide_dots(std::size_t line, double apart);
    void cut_off(std::size_t line);

    const char* kind() const override { return "sheet"; }

private:
    engine::image& trim(std::size_t number) const { return *item<engine::image>("trim_" + std::to_string(number)); }
    engine::image& dot(std::size_t line, std::size_t number) const;
    void add_dots();

    const definitions::solid& solid_;
    const definitions::paper* paper_;
    engine::ref<colour_puffs> puffs_;
    std::size_t trims_;                          // that are left
    std::vector<engine::ref<engine::image>> filled_;   // dots
};

}  // namespace geometry
