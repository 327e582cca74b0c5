// The place of one kind of ingredient or potion on the lab's shelves: what it looks like, grey while the player has none,
// a badge with how many he has, and a light when some are new.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"

namespace chemistryroom {

class stock_slot : public game_object {
public:
    struct badge {
        float size, y;
    };
    stock_slot(std::string database_name, badge look);
    const std::string database_name;

    engine::group& back() const { return *layer("back"); }  // for the shadow and the picture
    void set_picture(engine::picture& shown);

    virtual int count() const;             // of which the player can take one
    void refresh();
    void look(bool owned);
    void shine();
    void bounce();                         // the picture, when it is touched

private:
    engine::ref<engine::picture> picture_;
    engine::ref<engine::text> number_;
};

}  // namespace chemistryroom
