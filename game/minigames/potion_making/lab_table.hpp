// The lab's table with the three devices, the pot and the cart that brings the ingredients. The player takes each
// ingredient to its device, works that, and carries what it has become to the pot.
#pragma once

#include "game/frame/def_potions.hpp"
#include "game/minigames/potion_making/hints.hpp"

namespace potion_making {

class device;
class pot;

class lab_table : public game_object {
public:
    explicit lab_table(const recipe_def& recipe);

    const recipe_def& recipe;
    hints hint{*this};                       // what to touch next
    bool busy = false;                       // something is being poured: the pot takes nothing else meanwhile

    potion_making::pot& pot() const { return *pot_; }
    device& device_for(int ingredient) const;        // 1 to 3, as the recipe counts

    engine::point place_of(const engine::display_object& object) const { return to_local(object.to_content({})); }
    bool is_at(engine::point here, std::string_view drop_point) const;   // near enough
    // What is let go needn't hit the opening: anywhere on what takes it will do.
    bool is_on(engine::point here, const engine::display_object& taker) const;
    bool is_on_pot(engine::point here) const;

    // It has served: it is lifted over the table's far edge and falls down behind. `behind` runs when it is lowered.
    void put_away(game_object& used, std::string_view name, std::function<void()> behind = {});

    const char* kind() const override { return "lab_table"; }

private:
    template <class T>
    T& add_station(const char* name);
    void skip_to_cooking();

    engine::ref<potion_making::pot> pot_;
};

}  // namespace potion_making
