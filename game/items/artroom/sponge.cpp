/*
 * Wipes the floor stains near the sponge whenever it is moved by touch. Each move compares the
 * stains now in reach with those of the move before: the ones left behind are stopped, the others
 * get another stroke, with foam and a sound.
 */
#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/items/artroom/stain.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace artroom {

namespace {

constexpr float reach = 20;                    // points
constexpr auto foam = "shower_foam";

// Kept from one move to the next; the refs are checked before use, as a stain may be gone by then.
struct wiping {
    std::vector<engine::ref<room_item>> last_stains;
    engine::play_id sound;
};

void wipe(room_item& sponge, wiping& state) {
    room_object& room = *sponge.room_ref;
    const engine::point at = room.layer("stains")->to_local(sponge.to_content({}));
    const auto under = room.stains.find_floor_stains("stain", at.x, at.y, reach);
    // Has to run before the list is replaced, or the stains just left could no longer be told.
    for (const auto& left : state.last_stains)
        if (left && std::ranges::count(under, left.get()) == 0) left->state<stain>().stop();
    state.last_stains.assign(under.begin(), under.end());
    if (under.empty()) return;

    for (room_item* item : under) item->state<stain>().wipe();
    play_effect(foam, *room.layer("floor"), at);
    // Stays silent while the sponge's own pick or drop sound is still playing.
    if (!engine::audio::playing(sponge.pick_drop_sound_channel))
        sounds::play_full_sound(state.sound, "sponge_cleaning_" + std::to_string(engine::random_int(1, 2)));
}

}  // namespace

void add_sponge_functions(room_item& sponge) {
    auto& state = sponge.own<wiping>();
    sponge.on_touch = [&sponge, &state](const item_event& event) {
        if (event.moved() && !event.forced) wipe(sponge, state);
    };
    sponge.on_destroy = [] {
        for (auto effect : {"finish_clean", foam}) end_effect(effect);
    };
}

}  // namespace artroom
