// A pet that has grown up jumps onto the map and lives in its own world from then on.
#include <cmath>

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/minis/nursery/incubator.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_ui.hpp"

namespace nursery {

using engine::easings::in_sine;
using engine::easings::out_sine;

namespace {

// Minutes that the pet needed since it hatched, as far as anybody can tell.
std::optional<int> minutes_needed(const play_time& pet) {
    const double now = engine::clock::game_ms();
    auto since = [now](std::optional<double> moment) {
        return moment && *moment <= now ? std::optional(now - *moment) : std::nullopt;
    };
    const engine::json entered = engine::scenes::variable("entered_biologyroom_time");
    const auto in_room = since(entered.is_number() ? std::optional(entered.get<double>()) : std::nullopt);
    const auto since_hatched = since(pet.hatched_time);
    std::optional<double> needed = pet.time_needed;
    if (needed) *needed += in_room.value_or(0);
    else if (in_room && since_hatched) needed = std::min(*in_room, *since_hatched);
    else needed = since_hatched ? since_hatched : in_room;
    return needed ? std::optional(int(std::lround(*needed / 60000))) : std::nullopt;
}

void report(const play_time& pet) {
    engine::json report = {{"visits_needed", pet.visits_needed.value_or(1)},
                           {"sessions_needed", pet.sessions_needed.value_or(1)}};
    if (const auto minutes = minutes_needed(pet)) report["time_needed"] = *minutes;
    utils::logEvent("mini_finish", report);
}

}  // namespace

void incubator::say_goodbye() {
    lib_interface::wait_for_scene();
    if (!data->finished_mini_with_potion) report(hatching_places::read_play_time(place));
    mini& pet = *this->pet();
    wishes.forget();
    pet.paws.put_down();
    pet.set_animation("jump_start");
    pet.leaves = true;
    sounds::play_sound("incubator_minie_touch_end");
    item.create_timer("wave", 200, [] { sounds::play_sound("incubator_minie_jump_wave"); });
    item.create_timer("jump", 1500, [this, &pet] {
        const room_item* map = item.room_ref->find("map");
        constexpr float aloft = 50;        // what the clip itself lifts it, and a little more
        item.room_ref->layer("front0")->insert_in_place(pet);
        const engine::point to = pet.parent()->to_local(map ? map->to_content({0, aloft}) : item.to_content({0, -150}));
        sounds::play_sound("incubator_minie_jump_out");
        pet.create_transition("fly_x", pet, {.x = to.x, .time = 700, .shape = in_sine});
        pet.create_transition("fly_y", pet, {.y = to.y, .time = 700, .shape = out_sine});
        pet.create_transition("shrink", pet, {.x_scale = -0.01f, .y_scale = 0.01f, .time = 300, .delay = 400,
                                              .shape = in_sine});
    });
    item.create_timer("arrive", 2200, [this] {
        const int mini_id = data->mini_id;
        lib_database::in_one_write([this, mini_id] {
            hatching_places::clear(place);
            lib_database::inc_minis_qty(mini_id);
        });
        data.reset();
        item.destroy_item("char");
        engine::scenes::set_variable("scene_mini_id", mini_id);
        lib_ui::gotoScene_with_loading("scene_minis");
    });
}

}  // namespace nursery
