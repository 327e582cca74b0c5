// Decorating a fruit: the player takes one from the shelf and gives it eyes, a mouth, hands and a hat. The art room's
// desk shows his last three.
#pragma once

#include "game/minigames/common/minigame.hpp"
#include "game/minigames/fruits/definitions.hpp"

namespace fruits {
class addon;
class addon_box;
class addon_row;
}  // namespace fruits

class fruits_game : public minigame {
public:
    fruits_game();

    std::string play_time_key() const override { return "art_mg_fruits"; }
    const char* kind() const override { return "fruits_game"; }

private:
    void add_table();
    void add_boxes();
    void choose_fruit(const fruits::fruit_def& fruit);
    void land();
    void drop_boxes();

    void select_box(fruits::addon_box& box);
    void show_addon_scroll(int set);
    fruits::addon_row& new_addon_scroll(int set);
    std::optional<engine::point> place_on_fruit(const fruits::addon& part) const;
    void remind();

    void changed();                              // what the fruit wears
    engine::json creation() const;
    void save();                                 // the last creations with this one; plain fruits go first

    const fruits::fruit_def* chosen_ = nullptr;
    engine::ref<engine::image> fruit_;           // it stands on its origin
    engine::ref<fruits::addon_box> current_box_;
    engine::ref<fruits::addon_row> current_scroll_;
    engine::json creations_;                     // of earlier visits
};
