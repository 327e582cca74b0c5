#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/dirt.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/room_object.hpp"

void add_toilet_broom_functions(room_item& broom) {
    struct mopping {
        engine::play_id sound;
        int last = 0;
    };
    auto& state = broom.own<mopping>();
    broom.on_touch = [&broom, &state](const item_event& event) {
        if (!event.moved()) return;
        dirt* patch = dirt::in(*broom.room_ref);
        if (patch && patch->within_reach(broom, {0, -5})) patch->clean();
        if (engine::audio::playing(broom.pick_drop_sound_channel)) return;
        const engine::point at = broom.room_ref->layer("floor")->to_local(broom.to_content({0, -10}));
        if (!check_is_floor(*broom.room_ref, at.x, at.y)) return;
        const int next = utils::different_random(3, state.last);
        if (sounds::play_full_sound(state.sound, "mop_mopping_" + std::to_string(next))) state.last = next;
    };
}
