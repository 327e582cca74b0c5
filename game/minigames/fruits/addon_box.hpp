// A box on the table with things for the fruit. It falls into its place; the one that is chosen shines and breathes.
#pragma once

#include "game/display/game_object.hpp"
#include "game/minigames/fruits/definitions.hpp"

namespace fruits {

class addon_box : public game_object {           // it stands on its origin
public:
    explicit addon_box(const box_def& def);

    const int set;
    engine::callback<void()> chosen;             // by a touch
    void fall(double delay, const std::string& sound, std::function<void()> landed);
    void select();
    void deselect();
    const char* kind() const override { return "addon_box"; }

private:
    engine::ref<engine::image> box_, shine_;
};

}  // namespace fruits
