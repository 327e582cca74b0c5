// A bubble of the grid, in the colour of its ingredient. It falls by itself to the cell that it is told.
#pragma once

#include "game/display/game_object.hpp"

namespace ingredients_puzzle {

class bubble : public game_object {
public:
    using sheet = std::shared_ptr<const engine::image_sheet>;
    explicit bubble(const sheet& drawn = {});

    int column = 0, row = 0;                   // of its cell; the lowest row is 0
    int ingredient() const;
    void set_ingredient(int id);
    sheet drawn() const;

    static constexpr double popping = 100;     // ms
    void pop();
    void renew(int ingredient, engine::point at);  // after it has popped
    void fall_to(float y);
    double mix(engine::point knot, engine::point to);  // by way of the knot that all bubbles gather in; ms
    void hint();

    const char* kind() const override { return "bubble"; }

private:
    void stop_falling();
    engine::ref<engine::sprite> picture_;
};

}  // namespace ingredients_puzzle
