// Potion making as designers describe it in "data/minigames/chemistry/potion_making.json": what the table and its
// devices are made of and where things belong, and how each ingredient looks as powder, liquid or gas.
#pragma once

#include <string>
#include <string_view>

#include "engine/transitions.hpp"
#include "game/display/game_object.hpp"

namespace potion_making {

const engine::json& table(std::string_view section);
engine::point place(std::string_view section, std::string_view name);

struct ingredient_look {
    std::string letter;                      // in the names of its pictures
    engine::json puff;                       // colours of its dust and smoke, as effects take them
    engine::colour liquid;
    engine::json drop;                       // colour of what drips and pours, as effects take it
    float steamer_scale = 0.5f;              // of the ingredient itself in there

    explicit ingredient_look(int ingredient);
};

// The pictures of a part of the table, by their names in its `items`, and the masks of its layers.
void furnish(game_object& part, std::string_view section, std::string_view letter = {});

// {x, y, scale, rotation, alpha, time, after, ease, times}
engine::transition_params motion(const engine::json& step);

}  // namespace potion_making
