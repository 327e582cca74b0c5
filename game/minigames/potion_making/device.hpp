// One of the three devices: it takes its ingredient in at the top, and the player makes something of it.
#pragma once

#include "game/minigames/potion_making/definitions.hpp"
#include "game/minigames/potion_making/lab_table.hpp"

namespace potion_making {

class device : public game_object {
public:
    void take(game_object& ingredient);      // which lies before it

    const char* kind() const override { return "device"; }

protected:
    struct opening {
        float y_over, scale_over;            // where the ingredient comes to first
        const char* layer;                   // then it sinks into that one
        float y_inside, scale_inside;
    };
    device(lab_table& table, int number, opening top);

    virtual void let_in() {}                 // the ingredient begins to sink …
    virtual void start() {}                  // … and is inside

    lab_table& table_;
    const ingredient_look look_;
    engine::ref<game_object> ingredient_;

private:
    const opening top_;
};

}  // namespace potion_making
