// The hall with all its things and five heroes who dance: one step and its drawing, at most 2.5 ms of processor time.
#include <benchmark/benchmark.h>

#include "engine/clock.hpp"
#include "engine/loop.hpp"
#include "game/display/load.hpp"
#include "game/frame/start_up.hpp"
#include "game/heroes/load.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/load.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/ui/load.hpp"
#include "tests/paths.hpp"

namespace {

void run(double ms) {
    for (const double end = engine::clock::game_ms() + ms; engine::clock::game_ms() < end;) engine::loop::step();
}

void full_room(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / "bench_full_room";
    std::filesystem::remove_all(folder);
    engine::loop::start({.resources = paths::resources, .documents = folder / "documents",
                         .temporary = folder / "temporary", .caches = folder / "caches", .window = false, .seed = 1});
    display::load(), ui::load(), rooms::load(), heroes::load();
    start_up::begin({});
    run(9000);  // the hall greets a new player first
    room_object& room = *rooms::current()->wrapper()->room();
    float x = 1480;
    for (int number : {1, 2, 3, 5, 6}) {
        hero_item& hero = *room.heroes.find(number);
        if (hero.parent_obj) room.drag.take_out(hero, false);
        room.layer("floor")->insert(hero);
        hero.in_inventory = false;
        hero.set_scale(1);
        hero.x = x += 50, hero.y = 130;
        hero.character.set_sitting(false);
        hero.character.set_potion("potion_dance");
    }
    for (auto _ : state) engine::loop::step(), engine::loop::draw();
    engine::loop::stop();
    std::filesystem::remove_all(folder);
}
BENCHMARK(full_room)->Unit(benchmark::kMillisecond)->Iterations(200);

}  // namespace

BENCHMARK_MAIN();
