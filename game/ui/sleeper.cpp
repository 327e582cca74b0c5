#include "game/ui/sleeper.hpp"

#include "engine/transitions.hpp"

sleeper::sleeper(std::string_view picture, engine::point middle) : image(picture) {
    x = middle.x, y = middle.y;
    move_anchor(0.5f, 1);                  // breath lifts it, it stays where it lies
    engine::start_transition(*this, {.y_scale = 1.03f, .time = 3200, .shape = engine::easings::continuous_loop,
                                     .iterations = 0});
}
