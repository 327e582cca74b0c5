// One of the three stars that a mini earns while it is raised again and again: bronze, silver and gold. Each fills from
// below within its range of "mini_star_ranges".
#pragma once

#include "engine/display/picture.hpp"
#include "game/display/game_object.hpp"

class filling_star : public game_object {
public:
    explicit filling_star(int number);     // 1 to 3

    void show(int count);                  // at once
    void fill(int count, double time, std::function<void()> full = {});  // ms
    const char* kind() const override { return "filling_star"; }

private:
    float height(int count) const;

    int number_;
    engine::ref<engine::image> fill_;
};
