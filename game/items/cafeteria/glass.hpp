// A glass holds one of four drinks, and ice. It is filled where a machine holds it, and a hero empties it in one
// draught.
#pragma once

#include <vector>

#include "engine/display/sprite.hpp"
#include "game/rooms/room_item.hpp"

namespace cafeteria {

class glass : public engine::mortal {
public:
    static constexpr double fill_time = 1000;  // ms

    explicit glass(room_item& item);

    // While it fills, takes ice or is drunk up, nobody can touch it, and it takes no more.
    struct stream {
        const engine::sprite* like = nullptr;  // null: the drink's own
        float offset_y = 0;
    };
    void fill(const std::string& drink, stream from);  // whatever is in it is replaced
    void fill_ice();
    bool stands() const;                       // at rest, and nothing goes on in it

private:
    struct cube {
        engine::display_object* picture;
        float x, y, rotation;                  // how it lies in an empty glass
    };

    void keep(const std::string& drink, bool ice);
    void show_drink();
    void move_drink(const std::string& drink, const engine::transition_params& how);
    void pour_in(const std::string& drink, stream from);
    void add_one_cube();
    void lay(const cube& ice);
    void tip_last_cube();                      // the topmost one swims, and rocks
    void rock();
    bool empty_into(room_item& eater);
    void drink_up(hero_item& hero);
    void swallow_ice(hero_item& hero, double pause, std::function<void()> swallowed);
    void finish(hero_item& hero);

    room_item& item_;
    engine::group& middle_;                    // between the drink's back and its front
    std::string drink_;                        // none: ""
    std::vector<cube> cubes_;                  // from the bottom to the top
};

// What fills glasses has room for one of them, if its door lets it in.
void add_glass_stand(room_item& stand);
room_item* glass_in(const room_item& stand);

}  // namespace cafeteria
