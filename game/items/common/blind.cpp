#include "game/items/common/blind.hpp"

#include <algorithm>
#include <cmath>

#include "game/frame/sounds.hpp"
#include "game/items/common/chain.hpp"

constexpr float sound_every = 5;           // points

blind::blind(room_item& holder, engine::display_object& cloth, reach from_to)
    : holder_(holder), cloth_(cloth), reach_(from_to) {
    holder.replays["set_cover"] = replay::from([this](float y) { set_cover(y); });
}

void blind::set_cover(float y) { cloth_.y = std::clamp(y, reach_.raised, reach_.lowered); }

void blind::settle() {
    const float y = cloth_.y;
    create_chain(holder_, "cover", cloth_, {{.y = y - 10, .time = 150, .shape = engine::easings::out_sine},
                                            {.y = y, .time = 1000, .shape = engine::easings::out_bounce}});
}

void blind::raise() {
    if (cloth_.y == reach_.raised) return;
    set_cover(reach_.raised);
    settle();
}

void blind::touched(const item_event& event) {
    if (event.began()) {
        finger_ = event.y;
        holder_.cancel_transition("cover");
        set_cover(cloth_.y);
        last_shade_y_ = cloth_.y;
    } else if (event.moved()) {
        set_cover(cloth_.y + event.y - std::exchange(finger_, event.y));
        if (std::abs(cloth_.y - last_shade_y_) > sound_every && sounds::play_full_sound(rustle_, "windows_blinds"))
            last_shade_y_ = cloth_.y;
        holder_.report("moved_callback");
    } else {
        holder_.remember("set_cover", cloth_.y);
        holder_.report("shader_callback");
        sounds::stop_play_sound(release_, "windows_blinds_relase");
        settle();
    }
}
