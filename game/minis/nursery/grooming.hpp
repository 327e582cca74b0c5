// What combs, dries, foams or scents whoever it is moved over: pets, whose wish for care it meets, and heroes, who
// enjoy it and pay a little. The kinds differ in what is seen and heard meanwhile.
#pragma once

#include <functional>
#include <string>

#include "game/frame/sounds.hpp"
#include "game/items/common/hero_grooming.hpp"
#include "game/minis/nursery/care.hpp"

namespace nursery {

class grooming {
public:
    grooming(room_item& tool, std::string kind, care::treatment how);

    engine::point works_at;                // from the tool's origin, on heroes …
    const char* hero_part = "head";        // … and on which part of them
    std::function<void(incubator&)> on_pet;        // with every move over one that enjoys it
    std::function<void(hero_item&)> on_hero;

    void touch(const item_event& event);
    void sound(std::string_view name) { sounds::play_full_sound(sound_, name); }  // when the last one is over

private:
    void please(incubator* place);

    room_item& tool_;
    care::treatment how_;
    hero_grooming on_heroes_;
    engine::play_id sound_;
    const incubator* enjoys_ = nullptr;
    bool logged_ = false;                  // in this drag
};

}  // namespace nursery
