// How the things of the nursery find the pet that they are meant for, and what it makes of them. A thing that is
// held out makes the pet reach for it; let go within reach, it is taken. What doesn't suit its need it refuses,
// once for each approach. Combs and brushes please it; cream and lather are rubbed off by them and by fingers
// alike.
#pragma once

#include <optional>

#include "game/minis/nursery/incubator.hpp"

namespace nursery::care {

// What is held out to a pet: the need that it meets, how the pet reaches for it when it has that need, and where
// its paws are, from its feet.
struct offer {
    std::string_view need, medical = {};
    std::string_view reach_start = "toy_wait_start", reach_end = "toy_wait_end";
    bool same_for_all = false;             // every pet reaches for it in this way
    engine::point paws = {15, -30};

    bool meets(const mini& pet) const { return pet.needed_need == need && pet.needed_medical == medical; }
};

// With every touch of the thing. Once it is let go: the place whose pet takes it, if any.
incubator* hold_out(const item_event& event, const offer& thing);
void give(incubator& to, room_item& thing, std::string_view family, const std::string& skin = {});

// The same for what works on a pet while it is moved over it, at a point in content coordinates. The place whose pet
// enjoys it, if any.
struct treatment {
    std::string_view family = "grooming_start";
    float reach = 50;
    bool soothes_measles = true;           // rubs cream in
    bool cleans = false;                   // rubs lather and cream off
};
incubator* groom(const item_event& event, engine::point at, const treatment& how);

// Moved over that pet, or over none. At the edge of the screen the room scrolls on past pets that don't need the thing,
// but stands still for one that does, and for as long as it is at work, once that pet is in sight.
void work_on(const item_event& event, const incubator* place);

// The pet shakes its head at what comes near and isn't for it. `need`: what that is for; absent: it is food, which
// only the ill refuse.
void refuse(incubator& place, engine::point at, bool released, std::optional<std::string_view> need,
            bool soothes_measles = false);
void shake_head(mini& pet);

engine::point head_of(const incubator& place);             // of its pet, in content coordinates
bool is_free(const mini& pet, std::string_view need, std::string_view medical = {});  // wants this, or nothing

// One stroke. False: there is nothing to rub off, or not now.
bool rub_cream(incubator& place, float amount);
bool rub_lather(incubator& place);
bool is_covered(const mini& pet);          // with what can be rubbed off now
void leave_alone(mini& pet);               // nobody strokes it any longer

}  // namespace nursery::care
