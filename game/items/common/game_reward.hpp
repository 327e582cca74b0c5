// What small games have earned, fractions of a coin, is paid by the thing that stands for them, once, when the player comes
// back. Until then it lies in the save, too, and adds up: he may play again, or end the game before he sees the room.
#pragma once

#include <string_view>

struct game_reward {
    explicit constexpr game_reward(std::string_view variable) : variable(variable) {}
    void add(double fraction) const;
    void pay() const;

    const std::string_view variable;         // of the scenes, and its name in the save
};

// The game hands it over by the same name by which its thing pays it.
namespace game_rewards {
inline constexpr game_reward alphabet("new_classroom_assigning"), coloring("new_artroom_coloring"),
    crossy("new_hall_crossy"), drawing("new_artroom_painting"), fruits("new_artroom_fruits"),
    geometry("new_classroom_geometry"), mathematics("new_classroom_math"), merging("biology_merge"),
    piano("new_musicroom_piano"), potion_making("new_potion_cooking"), writing("new_classroom_writting");
}
