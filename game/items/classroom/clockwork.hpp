// Toys that move once for each tap, to their end.
#pragma once

#include "engine/display/sprite.hpp"
#include "game/frame/sounds.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/lib_transitions.hpp"

namespace classroom {

// `play` sets the toy going, its picture standing at rest.
inline void add_clockwork(room_item& toy, std::function<void(engine::sprite&)> play) {
    auto& picture = toy.part<engine::sprite>("item");
    toy.on_touch = [&toy, &picture, play = std::move(play)](const item_event& event) {
        if (!event.ended()) return;
        lib_transitions::elastic_bounce(toy);
        if (!picture.playing()) play(picture);
    };
}

inline void add_clockwork(room_item& toy, const char* sound) {
    add_clockwork(toy, [sound](engine::sprite& picture) { picture.play(), sounds::play_sound(sound); });
}

}  // namespace classroom
