#include <algorithm>

#include "engine/display/sprite.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

namespace {

struct dancer {
    std::vector<int> can_stop_on_frame;
    std::string release_sound;
    bool stop_it = false;                  // the picture hangs still again
    engine::play_id sound;
};

}  // namespace

// It holds still while it is tilted, dances while it swings back, and ends in a pose.
void add_banana_painting_functions(room_item& picture) {
    auto& state = picture.own<dancer>(dancer{picture.properties.at("can_stop_on_frame").get<std::vector<int>>(),
                                             picture.properties.value("release_sound", "")});
    auto& banana = picture.part<engine::sprite>("painting");
    banana.on_sprite = [&banana, &state](engine::sprite::phase) {
        if (!state.stop_it || std::ranges::count(state.can_stop_on_frame, banana.frame()) == 0) return;
        state.stop_it = false;
        banana.pause();
    };
    picture.on_began = [&banana] { banana.pause(); };
    picture.on_ended = [&banana, &state] {
        banana.play();
        if (!state.release_sound.empty()) sounds::stop_play_sound(state.sound, state.release_sound);
    };
    picture.on_slide_back = [&state] { state.stop_it = true; };
}

}  // namespace artroom
