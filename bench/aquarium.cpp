// The hall's tank, step and drawing together: as the player finds it, and with all the fish that it holds. These twelve
// may cost at most 300 µs more.
#include <benchmark/benchmark.h>

#include "engine/loop.hpp"
#include "game/collections/aquarium/aquarium_tank.hpp"
#include "game/display/load.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/display.hpp"
#include "tests/paths.hpp"

namespace {

// The argument is the number of fish, so the gap between the runs with 0 and with 12 is what the
// fish cost in a step and its drawing.
void tank_with_fish(benchmark::State& state) {
    engine::json fishies = engine::json::object();
    // The ids skip from 10 to 27: place 10 gets id 10, place 11 gets 27 and place 12 gets 28. With
    // an argument of 0 the object stays empty.
    for (int place = 1; place <= state.range(0); ++place)
        fishies["placeholder_" + std::to_string(place)] = {{"id", place <= 10 ? place : place + 16}, {"p_id", place}};
    lib_database::set_data("aquarium", "fishies", fishies);
    aquarium_tank& tank = engine::create<aquarium_tank>();
    tank.x = 240, tank.y = 80;
    // Looking for the last fish keeps a tank that has stayed empty from passing as a fast one. It
    // must be there before the first step.
    if (state.range(0) && !tank.item("fish_" + std::to_string(state.range(0)))) state.SkipWithError("no fish");
    for (auto _ : state) {
        engine::loop::step();
        engine::loop::draw();
    }
    tank.destroy();
}
BENCHMARK(tank_with_fish)->Arg(0)->Arg(12)->Iterations(2000)->Unit(benchmark::kMicrosecond);

void build_tank(benchmark::State& state) {
    // Taking the tank down is timed along with building it.
    for (auto _ : state) engine::create<aquarium_tank>().destroy();
}
BENCHMARK(build_tank)->Iterations(100)->Unit(benchmark::kMicrosecond);

}  // namespace

int main(int count, char** names) {
    engine::launch_options options;
    options.resources = paths::resources;
    options.documents = options.temporary = options.caches = std::filesystem::temp_directory_path() / "bench_aquarium";
    options.window = false;
    engine::loop::start(options);
    display::load();
    services::display.preload_shaders();
    lib_database::init();
    benchmark::Initialize(&count, names);
    benchmark::RunSpecifiedBenchmarks();
    engine::loop::stop();
}
