/*
 * Keeps the records of the hatching places in the player's database. The pet's data and its play
 * time share one record per place, and put() writes either without touching the other. A place is
 * free only while its record is null, which is what clear() leaves behind.
 */
#include "game/minis/minis_data.hpp"

#include "engine/clock.hpp"
#include "game/frame/lib_database.hpp"
#include "game/minis/def_minis.hpp"

namespace {

constexpr auto category = "minis_hatching_place";

// Replaces its own fields and leaves the others.
template <class Part>
void put(int place, Part& part) {
    engine::json kept = lib_database::get_data(category, place);
    if (!kept.is_object()) kept = engine::json::object();
    // Old values go first: a field that record::write() leaves out would otherwise survive the
    // update.
    part.each_field([&kept](auto name, const auto&) { kept.erase(name); });
    kept.update(record::write(part));
    lib_database::set_data(category, place, std::move(kept));
}

}  // namespace

// Started at 1000 with a duration of 60, it is ripe from 1060 on, that second included.
bool minis_data::is_ripe() const { return start_time + duration <= engine::clock::calendar(); }

std::optional<minis_data> hatching_places::read(int place) {
    const engine::json kept = lib_database::get_data(category, place);
    if (!kept.is_object()) return {};
    minis_data data;
    record::read(data, kept);
    // The record itself stays, so free_place() still counts this place as taken.
    if (!def_minis::find(data.mini_id)) return {};  // of a later version of the game
    if (const auto now = engine::clock::calendar(); data.start_time > now) {  // the device's clock was ahead
        data.start_time = now;
        store(place, data);
    }
    return data;
}

void hatching_places::store(int place, minis_data data) { put(place, data); }

play_time hatching_places::read_play_time(int place) {
    play_time time;
    if (const engine::json kept = lib_database::get_data(category, place); kept.is_object()) record::read(time, kept);
    return time;
}

void hatching_places::store(int place, play_time time) { put(place, time); }

void hatching_places::clear(int place) { lib_database::set_data(category, place, nullptr); }

int hatching_places::free_place() {
    for (int place = 1; place <= count; ++place)
        if (lib_database::get_data(category, place).is_null()) return place;
    return 0;
}

void hatching_places::place_egg(int place, int mini_id, std::optional<std::int64_t> duration) {
    minis_data egg;
    egg.mini_id = mini_id;
    egg.start_time = engine::clock::calendar();
    egg.duration = duration.value_or(def_minis::find(mini_id)->hatching_duration);
    // Without this, put() would keep the play time of the pet that was here before.
    clear(place);
    store(place, egg);
}
