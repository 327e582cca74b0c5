#include "game/minis/nursery/care.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/heading.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

using engine::point;

namespace {

constexpr float reach = 55, refused_at = 40, half_a_face = 20;    // points

constexpr float lather_stroke = 0.005f, cream_stroke = 0.01f;     // a move

bool is_in_sight(const incubator& place) {
    const engine::box seen = engine::screen::play_area();
    const float face = care::head_of(place).x;
    return face > seen.x_min + half_a_face && face < seen.x_max - half_a_face;
}

bool is_foamy(const mini& pet) { return pet.worn("shampoo") > 0 && care::is_free(pet, "beauty"); }
bool is_creamy(const mini& pet) { return pet.worn("cream") > 0 && care::is_free(pet, "medical", "measles"); }

}  // namespace

bool care::is_free(const mini& pet, std::string_view need, std::string_view medical) {
    return !pet.playing_with_toy &&
           (pet.needed_need.empty() || (pet.needed_need == need && pet.needed_medical == medical));
}

point care::head_of(const incubator& place) {
    const mini& pet = *place.pet();
    return pet.parent()->to_content({pet.x + 15, pet.y - 30});
}

// ---- held out and taken ----

// Who needs it comes first; all others hear that it is gone.
incubator* care::hold_out(const item_event& event, const offer& thing) {
    if (event.began() || event.item->dropping_holded_item) return nullptr;
    const bool released = event.ended(), is_available = event.item->may_be_taken() && !event.is_back;
    const point at = event.item->to_content({}), middle = event.item->bounds_without_shadow().centre();
    auto can_reach = [&](const mini& pet) {
        const point paws = pet.parent()->to_content({pet.x + thing.paws.x, pet.y + thing.paws.y});
        return is_available && (thing.meets(pet) || is_free(pet, thing.need, thing.medical)) &&
               std::min(distance(at, paws), distance(middle, paws)) < reach;
    };
    std::vector<incubator*> places = incubator::all(*event.item->room_ref);
    std::erase_if(places, [](const incubator* place) { return !place->pet(); });
    std::ranges::stable_partition(places, [&](const incubator* place) { return thing.meets(*place->pet()); });
    const auto found = std::ranges::find_if(places, [&](const incubator* place) { return can_reach(*place->pet()); });
    incubator* first = found == places.end() ? nullptr : *found;
    for (incubator* place : places) {
        mini& pet = *place->pet();
        if (released && place == first) continue;
        const bool near = !released && can_reach(pet);
        if (near != std::exchange(place->care.reaches, near)) {
            const bool own_way = thing.meets(pet) || thing.same_for_all;
            const std::string_view family = near ? own_way ? thing.reach_start : "toy_wait_start"
                                                 : own_way ? thing.reach_end : "toy_wait_end";
            if (!family.empty()) pet.set_animation(family);
        }
        if (!near) refuse(*place, at, released, thing.need == "medical" ? "" : thing.need);
    }
    work_on(event, !released && first && thing.meets(*first->pet()) ? first : nullptr);
    return released ? first : nullptr;
}

void care::work_on(const item_event& event, const incubator* place) {
    bool& at_work = event.item->is_at_work;
    at_work = place && is_in_sight(*place) &&
              (at_work || !event.limit_reached || !place->pet()->needed_need.empty());
}

void care::give(incubator& to, room_item& thing, std::string_view family, const std::string& skin) {
    to.care.reaches = false;
    to.pet()->paws.take(thing, skin);
    to.pet()->set_animation(family);
}

// ---- groomed ----

incubator* care::groom(const item_event& event, point at, const treatment& how) {
    incubator* enjoys = nullptr;
    for (incubator* place : incubator::all(*event.item->room_ref)) {
        mini* pet = place->pet();
        if (!pet) continue;
        auto& state = place->care;
        const bool creamy = how.soothes_measles && pet->needed_medical == "measles" && pet->worn("cream") > 0;
        const bool near = distance(at, head_of(*place)) < how.reach && !event.ended() && !pet->playing_with_toy &&
                          (state.is_groomed || creamy || is_free(*pet, "beauty"));
        if (near != std::exchange(state.is_groomed, near)) {
            if (near) pet->set_animation(how.family);
            else leave_alone(*pet);
        }
        if (near) {
            work_on(event, enjoys = place);
            if (how.cleans && !rub_lather(*place)) rub_cream(*place, cream_stroke);
        }
        refuse(*place, at, event.ended(), "beauty", how.soothes_measles);
    }
    if (!enjoys) work_on(event, nullptr);
    return enjoys;
}

// ---- refused ----

void care::shake_head(mini& pet) {
    if (pet.needed_medical == "cold_pad") return;  // with the thermometer in its mouth
    pet.set_animation(pet.needed_medical == "heating_pad"   ? "sick_cold_no"
                      : pet.needed_medical == "thermometer" ? "sick_hot_no"
                                                            : "no");
}

void care::refuse(incubator& place, point at, bool released, std::optional<std::string_view> need,
                  bool soothes_measles) {
    mini* pet = place.pet();
    if (!pet || pet->needed_need.empty() || pet->playing_with_toy) return;
    bool& refused = place.care.has_refused;
    const bool near = distance(at, head_of(place)) < refused_at;
    if (near && !std::exchange(refused, true)) {
        const bool ill = pet->needed_need == "medical";
        const bool soothes = soothes_measles && pet->needed_medical == "measles";
        if (ill ? !soothes : need && *need != pet->needed_need) shake_head(*pet);
    }
    if (!near || released) refused = false;
}

// ---- rubbed off ----

bool care::rub_cream(incubator& place, float amount) {
    mini& pet = *place.pet();
    if (!is_creamy(pet)) return false;
    if (pet.animation() != "cleaning_cream") pet.set_animation("cleaning_cream");
    pet.thicken("cream", -amount);
    const float left = pet.worn("cream");
    if (pet.worn("measles") > 0) pet.wear("measles", left > 0 ? std::min(left, pet.worn("measles")) : 0);
    if (left > 0) return true;
    if (pet.needed_medical == "measles") place.wishes.come_true();
    leave_alone(pet);
    return true;
}

bool care::rub_lather(incubator& place) {
    mini& pet = *place.pet();
    if (!is_foamy(pet)) return false;
    if (!pet.animation().starts_with("shampoo_")) pet.set_animation("shampoo_enter");
    pet.thicken("shampoo", -lather_stroke);
    if (!place.item.timers["shampoo_particle_delay"].running()) {
        play_effect("big_shampoo_particles", *place.item.layer("front"),
                    {float(engine::random_int(-20, 0)), float(engine::random_int(-95, -85))});
        place.item.create_timer("shampoo_particle_delay", 100, [] {});
    }
    if (pet.worn("shampoo") > 0) return true;
    if (pet.needed_need == "beauty") place.wishes.come_true();
    pet.set_animation("shampoo_exit");
    return true;
}

bool care::is_covered(const mini& pet) { return is_foamy(pet) || is_creamy(pet); }

// It plays on, and once the lather is gone it shakes itself in peace.
void care::leave_alone(mini& pet) {
    if (!pet.playing_with_toy && pet.animation() != "shampoo_exit") pet.set_animation(pet.mood());
}

}  // namespace nursery
