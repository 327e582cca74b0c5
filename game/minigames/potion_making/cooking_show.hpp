// What is seen and heard while a potion cooks: "data/minigames/chemistry/cooking_shows.json" has one for each potion.
// Everything happens in the pot's layers, at times that count from the show's start.
#pragma once

#include <string>

#include "game/display/game_object.hpp"

namespace potion_making {

class pot;

class cooking_show : public game_object {
public:
    explicit cooking_show(pot& in);
    const char* kind() const override { return "cooking_show"; }

private:
    void at(double time, std::function<void()> action);
    void add_emitters(const engine::json& list);
    void emit(const engine::json& schedule, std::size_t step);
    void end();
    void let_cross_rim(const engine::json& particles, float line);
    void add_prop(const engine::json& def);
    void act(engine::display_object& prop, const engine::json& step);
    void brighten(double stop);

    pot& pot_;
    std::vector<std::string> effects_;
    int timers_ = 0;                         // counts what has been planned
};

}  // namespace potion_making
