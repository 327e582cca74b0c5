// One of the three hatching places of the biology room: an egg under a glass lid with a clock on its belly, later a
// basket with a pet that wishes for things. All that outlives a visit stands in its record (see minis_data.hpp).
#pragma once

#include <optional>
#include <vector>

#include "game/minis/mini.hpp"
#include "game/minis/minis_data.hpp"
#include "game/minis/nursery/egg.hpp"
#include "game/minis/nursery/petting_finger.hpp"
#include "game/minis/nursery/mini_wishes.hpp"
#include "game/rooms/room_item.hpp"

namespace nursery {

class incubator : public engine::mortal {
public:
    explicit incubator(room_item& item);
    static std::vector<incubator*> all(room_object& room);

    room_item& item;
    const int place;                       // 1 to 3
    std::optional<minis_data> data;        // none: it is empty
    void store();                          // after each change of the record

    mini* pet() const { return pet_.get(); }  // null: it hasn't hatched, or there is none
    void tap_egg();                        // hatches it, or offers to shorten the time
    void say_goodbye();                    // the pet jumps onto the map and into its own world

    bool edit_mode() const;
    void heal();                           // all that ails the pet, at once
    void puff(engine::point at);           // dust, where something disappears

    mini_wishes wishes{*this};
    petting_finger finger{*this};

    // What is held out to the pet or done to it; see care.hpp.
    struct {
        bool reaches = false;              // for a thing that is held out
        bool has_refused = false;          // the one that is near it now
        bool is_groomed = false;
        std::string_view gets;             // "shampoo" runs onto it, or "cream" is spread
    } care;

private:
    void seed_first_eggs();
    void build_touch();
    void build_pet();
    void hatch();
    void show_basket();
    void hand_over();
    void take_over();
    void set_out(bool decorating);
    void step();
    void lose_traces();
    void eat(room_item& food);
    void finish_mini_with_potion();

    egg egg_{*this};
    engine::ref<mini> pet_;
    engine::ref<engine::display_object> shadow_;
    int bites_ = 0;                        // of the present wish for food
};

}  // namespace nursery
