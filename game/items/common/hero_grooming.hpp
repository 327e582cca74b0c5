// Brush, powder or perfume on a hero: he poses for it, and every now and then it earns something.
#pragma once

#include <string>

#include "game/rooms/hero_item.hpp"

class hero_grooming {
public:
    explicit hero_grooming(std::string kind) : kind_(std::move(kind)) {}  // tools of one kind pay together

    void treat(hero_item* hero);               // who was treated before is himself again; null: nobody
    void end() { treat(nullptr); }

private:
    const std::string kind_;
    engine::ref<hero_item> model_;
};
