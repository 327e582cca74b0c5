// What the player has made of paper: the colour and the best score of each solid, kept in one file. The classroom's
// shelf shows it, and celebrates what is new.
#pragma once

#include <vector>

namespace geometry {

struct result {
    int color = 0;                           // of its paper; 0: not made yet
    int score = 0;                           // the best
    bool is_new = false;                     // the last run was the best; until the room has shown it

    void each_field(auto visit) { visit("color", color), visit("score", score), visit("new", is_new); }
};

class results {
public:
    static results load();
    void save() const;

    result of(int solid) const { return all_.at(std::size_t(solid - 1)); }
    void enter(int solid, int color, int score);   // the latest run

private:
    std::vector<result> all_;                // one for each solid
};

}  // namespace geometry
