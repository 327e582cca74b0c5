// A glass tube that its ingredient is made in. Every particle that lands raises its liquid; when it is full, the liquid
// rises as a fountain and becomes the ingredient.
#pragma once

#include "engine/callback.hpp"
#include "game/minigames/ingredients_puzzle/definitions.hpp"
#include "game/minigames/ingredients_puzzle/ingredient_button.hpp"
#include "game/minigames/ingredients_puzzle/particle.hpp"

namespace ingredients_puzzle {

class tube : public game_object {
public:
    // Particles on their way fly in `above`, which lies where the tube does; the idle ones are in `idle`.
    tube(int ingredient, engine::group& above, engine::group& idle);

    static constexpr engine::point ingredient_place{0, -110};
    const int ingredient;
    const liquid colours;
    engine::group& above() const { return above_; }
    float surface() const;                     // of the liquid

    engine::callback<void(tube&)> filled;
    bool is_finished() const { return is_finished_; }
    void emitt_particles(engine::point from);  // a place on the screen
    void update_fill();                        // a particle has landed

    void call_double();
    ingredient_button* under(engine::point finger);  // of those that it has made
    double end_button_ingredient(engine::point to);  // ms until all that it has made is there

    const char* kind() const override { return "tube"; }

private:
    void enter_frame();
    void finish_tube();
    void start_emitting_tube_particles();
    void animate_ingredient();
    ingredient_button& add_button(std::string_view name);
    std::vector<ingredient_button*> won();

    engine::group &above_, &idle_;
    engine::ref<engine::display_object> fill_, top_;
    float progress_ = 0, target_y_;
    bool is_finished_ = false, can_end_ = false;
    std::vector<particle*> active_particles_;  // of the fountain
};

}  // namespace ingredients_puzzle
