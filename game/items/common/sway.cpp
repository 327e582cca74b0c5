/*
 * Turns the crown through five shrinking swings, 380 ms in all, that end upright; the lowest child
 * gets the same swings at 0.7 of the angle, 3.5 degrees for 5.
 */
#include "game/items/common/sway.hpp"

#include "game/items/common/chain.hpp"

void sway(game_object& owner, engine::group& crown, std::function<void()> shaken) {
    struct swing {
        float angle;
        double time;
    };
    constexpr swing swings[] = {{5, 70}, {-4, 110}, {3, 90}, {-2, 70}, {0, 40}};
    constexpr float in_the_shade = 0.7f;
    auto swinging = [&](float part) {
        std::vector<engine::transition_params> steps;
        for (const swing& s : swings) steps.push_back({.rotation = part * s.angle, .time = s.time});
        return steps;
    };
    auto steps = swinging(1);
    // The second swing, to -4 degrees, is over after 180 ms.
    steps[1].on_complete = std::move(shaken);
    create_chain(owner, "sway_" + crown.name, crown, std::move(steps));
    if (!crown.children().empty())
        create_chain(owner, "sway_" + crown.name + "_shade", *crown.children().front(), swinging(in_the_shade));
}
