// A garden plant shows closed buds; once enough water has reached them they turn into fruit, which can be picked.
#pragma once

#include "game/items/gym/bearing.hpp"

namespace gym {

class growing_plant : public bearing {
public:
    explicit growing_plant(room_item& item);

    bool can_grow() const { return !now().buds.empty(); }
    void water();                          // one drop

private:
    int new_ones(const crop& kept, int free, int room_for) override;
    numbers& young(crop& of) override { return of.buds; }
    void show_fruit(int flower) override;
    void show_bud(int flower) override;
    bool has_bud(int flower) const override;

    void shake();
    void grow();
    void pop(int flower);

    int drops_ = 0;                        // this visit
};

}  // namespace gym
