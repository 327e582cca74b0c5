// What a potion does to a hero for five minutes: a look of its own, and a behaviour mode named like the potion. The
// roster keeps the running one, so that it goes on in the next room. The ice potion has a course: freezing, frozen,
// breaking.
#pragma once

#include <string>
#include <string_view>

#include "game/rooms/item_event.hpp"

class hero;

// What a potion changes in how he looks; his wardrobe puts it on.
struct potion_look {
    int body = 0;                          // that of another animal; 0: his own
    bool glows = false, invisible = false;
    std::string face, outfit;              // skins: over his body, and in place of his clothes
};

class hero_potions {
public:
    explicit hero_potions(hero& hero) : hero_(hero) {}

    void set(std::string_view potion, bool from_load = false);  // no name: it ends without a word
    void check_load();                     // the roster's, in a new room

    const potion_look& look() const { return look_; }
    std::string sit_mode;                  // the behaviour mode of this potion on a seat; empty: none of its own

    std::string mode_now() const;          // as he stands, sits or is in the changing tube; empty: no potion
    void mode_entered();                   // the behaviour has changed
    void override_pose(std::string_view clip);  // a clip of his begins: the potion keeps its pose over it, or not
    void stop_particles();

    bool is_frozen() const;
    bool is_iced() const;                  // frozen or breaking out of the ice
    void chip_ice(const item_event& tap);

private:
    void change_look(const std::string& potion);
    void tint(float hue, float intensity);
    void freeze();
    void freeze_at_once();
    void dust();

    hero& hero_;
    potion_look look_;
};
