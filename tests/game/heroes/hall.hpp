// The real game on its first day: heroes 1 and 5 sit in the hall.
#pragma once

#include "game/display/load.hpp"
#include "game/heroes/hero.hpp"
#include "game/heroes/load.hpp"
#include "game/rooms/load.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/ui/load.hpp"
#include "tests/game/frame/launches.hpp"

class hall : public launches {
protected:
    hall() {
        before = [] { display::load(), ui::load(), rooms::load(), heroes::load(); };
    }

    // `play` begins when the greeting is over.
    void visit(const std::function<void()>& play) {
        launch([&] { run(9000), play(); });
    }

    static room_object& room() { return *rooms::current()->wrapper()->room(); }
    static hero_item& item(int number) { return *room().heroes.find(number); }
    static hero& character(int number) { return *hero::of(&item(number)); }

    // Out of the chair, onto the floor.
    static hero& standing(int number) {
        hero_item& hero = item(number);
        if (hero.parent_obj) room().drag.take_out(hero, false);
        room().layer("floor")->insert(hero);
        hero.x = 1600, hero.y = 100;
        hero.character.set_sitting(false);
        hero.character.set_animation_mode();
        return character(number);
    }
};
