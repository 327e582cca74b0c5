// The game's own curves beside the engine's: things that settle with one or two small hops, and wrappers that act while
// an object falls. Data files name a curve ("myOutBounceTwice", "out_quad"); `named` finds it.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/clock.hpp"
#include "engine/easing.hpp"
#include "game/frame/sounds.hpp"

namespace lib_easings {

engine::easing named(std::string_view name);  // an unknown one moves evenly
bool known(std::string_view name);

float myOutElastic(float t, float d, float b, float c);          // settles slowly
float myOutBounceOnce(float t, float d, float b, float c);       // a hop of 2 % of the way
float myOutBounceTwice(float t, float d, float b, float c);      // 4.5 % and 1.5 %
float myOutBounceSandwich(float t, float d, float b, float c);   // 14 %, for what pops into its place
engine::easing myOutBounceOnceFixed(float hop = 1);              // points, whatever the way
engine::easing myOutBounceTwiceFixed(float hop = 1);             // the second hop is half as high

// Each keeps a state of its own: one easing for one transition.
engine::easing withCallback(std::function<void()> callback, engine::easing base = {});  // once, where it first turns back
engine::easing withEnterFrame(std::function<void(float value)> each_value, engine::easing base = {});

// `on_landing` hears of each touch-down of a falling object (0, 1, …), and answers whether to go on listening.
engine::easing with_landings(std::function<bool(int landing)> on_landing, engine::easing base = {});

// The landing sounds of a room item: full, then half as loud; its `on_drop_reached` hears of each.
template <class Item>
engine::easing withSound(Item& object, engine::easing base = {}, std::string sound = {}) {
    if (object.drop_sound.empty()) return base ? base : engine::easing(engine::easings::linear);
    return with_landings([&object, sound = std::move(sound)](int landing) {
        const float volume = 1 - landing / 2.f;
        if (object.on_drop_reached) object.on_drop_reached(volume);
        if (landing < 2) {
            const auto& choice = object.drop_sound;
            if (landing == 1) object.pick_drop_sound_channel = {};  // the first one goes on
            sounds::stop_play_sound(object.pick_drop_sound_channel,
                                    sound.empty() ? choice[engine::random_int(0, int(choice.size()) - 1)] : sound, volume);
        }
        return !object.drop_sound_once;
    }, std::move(base));
}

}  // namespace lib_easings
