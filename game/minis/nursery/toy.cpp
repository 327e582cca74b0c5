/*
 * Hands a toy held out by the player to a pet that takes it, and sets a balloon hovering. With
 * each touch offer_toy asks care whether a pet accepts; if none does, nothing changes. Otherwise
 * the pet plays, gets the toy, and a wish comes true if the toy was what it needed.
 */
#include "game/minis/nursery/toy.hpp"

#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/minis/nursery/nursery.hpp"

namespace nursery {

bool offer_toy(const item_event& event) {
    static constexpr care::offer fun{.need = "toy", .paws = {0, 0}};
    incubator* to = care::hold_out(event, fun);
    if (!to) return false;
    room_item& toy = *event.item;
    mini& pet = *to->pet();
    // Asked before the pet starts to play and is given the toy, as the answer is about the need it
    // had until now.
    const bool was_bored = fun.meets(pet);
    pet.play_with(toy.properties.value("play_family", ""));
    pet.selected_bubble = toy.properties.value("bubble_id", 1);
    care::give(*to, toy, "toy_get", "toy" + std::to_string(toy.properties.value("toy_index", 1)));
    utils::logEvent("mini_use_toy", {{"name", toy.properties.value("log_name", "")}});
    if (const std::string sound = toy.properties.value("use_sound", ""); !sound.empty()) sounds::play_sound(sound);
    if (was_bored) to->wishes.come_true();
    return true;
}

void add_toy_functions(room_item& toy) {
    toy.on_touch = [](const item_event& event) { offer_toy(event); };
}

// It hovers over its shadow.
void add_balloon_functions(room_item& toy) {
    auto hover = engine::transition_params{.time = 3000, .shape = engine::easings::continuous_loop, .iterations = 0};
    // Copied before y is set, so the shadow shares time and easing with the balloon but stays on
    // the ground. Both run in step: the shadow is smallest when the balloon is 4 points up.
    auto shrink = hover;
    engine::group& front = *toy.layer("front");
    hover.y = front.y - 4;
    shrink.x_scale = shrink.y_scale = 0.2f;
    toy.create_transition("toy", front, hover);
    toy.create_transition("toy_shadow_scale", toy.part("shadow"), shrink);
}

}  // namespace nursery
