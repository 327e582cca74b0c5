#include "game/items/common/dirt.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/waits.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace {

constexpr int drops = 5;

std::int64_t minutes_from_now(int low, int high) {
    return engine::clock::calendar() + engine::random_int(low, high) * 60;
}

}  // namespace

dirt* dirt::in(room_object& room) {
    room_item* item = room.find("dirt");
    return item ? item->owned<dirt>() : nullptr;
}

dirt::dirt(room_item& item) : item_(item), rubbed_(item, 1500, 0.2f, [this] { gone(); }) {
    const std::int64_t now = engine::clock::calendar();
    if (!item.save_params.contains("next_time")) item.save_param("next_time", minutes_from_now(5, 10));
    if (engine::random_int(1, 100) < item.properties.value("often_there", 0)) item.save_param("next_time", now);
    cleaned_ = !waits::is_over(item.saved_param("next_time", now), 20 * 60);
    item.visible = !cleaned_;
    if (!cleaned_) item.alpha = item.saved_param("alpha", 1.0f);
    if (item.saved_param("spawn_water", false)) spawn_water();
}

void dirt::spawn_water(std::optional<double> delay) {
    if (std::exchange(wet_, true)) return;
    if (delay) {
        item_.create_timer("spawn_water", *delay, [this] { pop_up_drops(); });
        return item_.save_param("spawn_water", true);
    }
    for (int k = 1; k <= drops; ++k) item_.part("water_" + std::to_string(k)).visible = true;
}

void dirt::pop_up_drops() {
    for (int k = 1; k <= drops; ++k) {
        const std::string name = "water_" + std::to_string(k);
        auto& drop = item_.part(name);
        drop.visible = true;
        drop.alpha = 0;
        drop.set_scale(0.1f);
        item_.create_transition(name, drop,
                                {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 250, .delay = (k - 1) * 25.0});
    }
}

void dirt::clean() {
    if (!cleaned_ && wet_ && rubbed_.rub()) item_.save_param("alpha", item_.alpha);
}

void dirt::gone() {
    for (auto done : {"alpha", "spawn_water"}) item_.save_param(done, nullptr);
    item_.save_param("next_time", minutes_from_now(10, 20));
}

bool dirt::within_reach(room_item& tool, engine::point offset) const {
    const engine::point a = tool.to_content({}), b = item_.to_content({});
    return std::hypot(a.x - b.x - offset.x, a.y - b.y - offset.y) < 50;
}

void add_dirt_functions(room_item& item) {
    item.own<dirt>(item);
    item.post_create_next_frame = [&item] {  // its water came from the bucket
        room_item* bucket = item.room_ref->find("bucket");
        if (bucket && item.saved_param("spawn_water", false)) bucket->part("water").visible = false;
    };
    item.on_destroy = [] { end_effect("finish_clean"); };
}
