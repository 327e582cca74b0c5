// The coloured papers and the six solids as designers describe them in "data/minigames/classroom/geometry.json": the
// pieces of a solid's sheet, the dots along which they are cut off, and what drifts by during the run.
// Papers and solids go by their numbers, from 1; so does the file of results.
#pragma once

#include <string>
#include <vector>

#include "game/display/image_def.hpp"

namespace geometry {

struct definitions {
    struct paper {
        std::string name;
        engine::colour sheet, dots;          // dots: also what is dark on it, and its snippets
    };
    struct solid {
        std::string name;
        int color = 1;                       // of the paper on which it is offered the first time
        float collision_width = 0;
        engine::point middle;                // of the sheet: there is the middle of each piece and of the net
        std::string net;
        std::vector<std::string> trims;      // pieces of the sheet; the last is cut off first, the first ones stay
        std::vector<std::vector<engine::point>> paths;  // the dots of each cut
        std::vector<std::vector<engine::point>> areas;  // what the net covers, from its middle
        std::vector<std::vector<std::string>> puffs;    // for each piece rows of cells; 1: there is paper
    };

    static const definitions& get();
    static const paper& paper_of(int number) { return get().papers.at(std::size_t(number - 1)); }
    static const solid& solid_of(int number) { return get().solids.at(std::size_t(number - 1)); }

    std::vector<paper> papers;
    std::vector<solid> solids;
    std::vector<image_def> planets;
    engine::point shelf_medal;               // on the shelf, from a solid's foot

private:
    definitions();
};

}  // namespace geometry
