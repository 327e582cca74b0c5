// A mini of the nursery for one frame: it may cost what a hero costs. And a clip as it is first played: at most 1 ms.
#include <benchmark/benchmark.h>

#include "engine/files.hpp"
#include "engine/loop.hpp"
#include "game/display/lib_spine.hpp"
#include "game/minis/def_families.hpp"
#include "game/minis/mini.hpp"
#include "tests/paths.hpp"

namespace {

// This is the yardstick for one_mini: both advance by a sixtieth of a second in each round.
void one_hero(benchmark::State& state) {
    hero_skeleton& hero = lib_spine::new_character(1);
    hero.state->setAnimationByName(1, "random1", true);
    for (auto _ : state) hero.update(1 / 60.f);
    hero.destroy();
}
BENCHMARK(one_hero)->Unit(benchmark::kMicrosecond);

void one_mini(benchmark::State& state) {
    mini& pet = engine::create<mini>(14);
    pet.set_animation("random");
    for (auto _ : state) pet.skeleton->update(1 / 60.f);
    // The pet is destroyed after the loop, so this time holds only its frames; build_a_mini below
    // times building and destroying.
    pet.destroy();
}
BENCHMARK(one_mini)->Unit(benchmark::kMicrosecond);

void build_a_mini(benchmark::State& state) {
    for (auto _ : state) engine::create<mini>(14).destroy();
}
BENCHMARK(build_a_mini)->Unit(benchmark::kMicrosecond);

void read_a_clip(benchmark::State& state) {
    mini& pet = engine::create<mini>(14);
    auto& data = *pet.skeleton->data;
    std::vector<std::string> names;
    // The names of all clips of all families are gathered before the timing starts.
    for (const mini_family& family : def_families::list())
        for (const std::string& clip : family.clips) names.push_back(family.clip_of_set(1, clip));
    for (std::size_t next = 0; auto _ : state) {
        // Each round plays the next name, and after the last one it starts again from the first.
        pet.skeleton->state->setAnimationByName(0, names[next++ % names.size()]);
        // The clips played before must not pile up in the data, and this stops the run if more
        // than five are held.
        if (data.animations.size() > 5) state.SkipWithError("it holds more than five clips");
    }
    pet.destroy();
}
// The list needs at least as many names as there are iterations, or the loop comes back to clips
// it has already played.
BENCHMARK(read_a_clip)->Iterations(100)->Unit(benchmark::kMicrosecond);  // each for the first time

}  // namespace

int main(int count, char** names) {
    engine::launch_options options;
    options.resources = paths::resources;
    options.documents = options.temporary = options.caches = std::filesystem::temp_directory_path() / "bench_minis";
    options.window = false;
    engine::loop::start(options);
    benchmark::Initialize(&count, names);
    benchmark::RunSpecifiedBenchmarks();
    engine::loop::stop();
}
