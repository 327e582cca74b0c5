// The classroom's game of letters: toys are sorted into a box whose compartments each have a letter.
#pragma once

#include "game/minigames/alphabet/toy.hpp"
#include "game/minigames/common/minigame.hpp"

class alphabet_game : public minigame {
public:
    alphabet_game();

    std::string play_time_key() const override { return "class_mg_toys"; }
    const char* kind() const override { return "alphabet_game"; }

private:
    struct compartment {
        const alphabet::definitions::compartment& places;
        char letter;
        engine::ref<alphabet::toy> taken = {};  // by that toy, which lies in it or flies there

        bool belongs(const alphabet::toy& toy) const { return toy.def.letter() == letter; }
        bool has_room_for(const alphabet::toy& toy) const { return !taken || (belongs(toy) && !belongs(*taken)); }
    };

    void add_box(const std::vector<char>& letters);
    void add_toys(const std::vector<const alphabet::toy_def*>& row);
    void remind();                             // shows how, until a toy is where it belongs
    void drop(alphabet::toy& toy);
    void accept(alphabet::toy& toy);
    void refuse(alphabet::toy& toy, compartment& wrong);
    void celebrate();

    std::vector<compartment> compartments_;
    int progress_ = 0;                         // toys where they belong
    double earned_ = 0;                        // of the coins' bar
};
