// The road crossing as designers describe it in "data/minigames/hall/crossing.json": levels, finds, and all that grows,
// swims and drives. At Christmas the pictures of that season take the place of the others.
#pragma once

#include <string>
#include <vector>

#include "engine/clock.hpp"
#include "game/display/image_def.hpp"

namespace crossy {

template <class T>
const T& one_of(const std::vector<T>& list) {
    return list[static_cast<std::size_t>(engine::random_int(0, static_cast<int>(list.size()) - 1))];
}

struct definitions {
    enum lane_kind { bush, water, road, rail, lane_kinds };
    struct lane_chance {
        int probability = 0;                 // its share of the sum of all four
        int max_size = 1;                    // rows; of a road pairs of rows
    };
    struct level {
        int max_lane = 0;                    // the next level begins beyond this row
        int points = 0, pickup_points = 0;   // for a new row, for a find
        lane_chance lanes[lane_kinds];
    };

    struct pickup {
        image_def item, shadow;
        engine::point offset, stretch;       // of the shadow; its smallest scale while the find hovers
        bool special = false;                // sparkles, and counts twice
    };
    struct floating {
        image_def item;
        float gap = 0;                       // from its rear to the middle of the next one, at least
        std::vector<float> snap_points;      // where a hero stands on it, from its middle
        int waves = 0;
        engine::point wake_scale;
    };
    struct vehicles {
        float gap = 0;                       // from the rear of the one in front to its own middle, at least
        std::vector<image_def> looks;
    };
    struct train {
        image_def front, connector;
        std::vector<image_def> wagons;
        int most_wagons = 0;
        bool smokes = false;
    };

    explicit definitions(bool christmas);

    const bool christmas;
    const std::string folder;                // of the pictures
    std::vector<level> levels;
    std::vector<pickup> pickups;
    image_def ground, stone;
    engine::colour ground_colour;
    std::vector<image_def> bushes, snowmen;
    std::vector<floating> floats;
    vehicles cars, trucks;
    std::vector<train> trains;
    engine::json particles;                  // types by name

    // Pictures that stand in no list. A seasonal one is "name.png" or "christmas/name_xmas.png".
    std::string file(const std::string& name) const;
    std::string seasonal_file(const std::string& name) const;
};

}  // namespace crossy
