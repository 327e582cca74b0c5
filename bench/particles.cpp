// A step of 5,000 living particles, at most 2 ms. The floor moves as many pictures and does nothing else.
#include <benchmark/benchmark.h>

#include "engine/clock.hpp"
#include "engine/loop.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "tests/paths.hpp"

namespace {

constexpr int count = 5000;

void step_of_5000_particles(benchmark::State& state) {
    lib_pyrrix::CreateEmitter("many", {.x = 240, .y = 160});
    // The very long lifeTime is there to keep particles from dying during the run; the count after
    // the loop checks it.
    lib_pyrrix::CreateParticleType("many", {{"imagePath", "images/effects/star1.png"}, {"lifeTime", 1e9},
                                            {"velocityStart", 1}, {"rotationChange", 90}, {"fadeInSpeed", 1},
                                            {"weight", 1e-6}});
    lib_pyrrix::AttachParticleType("many", "many", count, 1000, 0);
    lib_pyrrix::StartEmitter("many", true);
    for (auto _ : state) lib_pyrrix::Update();
    // If fewer particles are left, the steps were cheaper than they should be, so the run is
    // reported as an error and not as a good time.
    if (lib_pyrrix::CountParticles() != count) state.SkipWithError("some particles have gone");
    lib_pyrrix::CleanUp();
}
BENCHMARK(step_of_5000_particles)->Unit(benchmark::kMillisecond);

// Place, rotation and alpha of 5,000 rectangles are changed directly, with no emitter, particle
// type or lifetime to look after.
void floor_of_5000_particles(benchmark::State& state) {
    auto& room = engine::create<engine::group>();
    for (int i = 0; i < count; ++i) room.add<engine::rectangle>(10, 10);
    for (auto _ : state) {
        for (const auto& one : room.children())
            one->x += 0.1f, one->y += 0.1f, one->rotation += 1, one->alpha *= 0.999f;
        // This makes the compiler really write the changed values in each round.
        benchmark::ClobberMemory();
    }
    room.remove();
}
BENCHMARK(floor_of_5000_particles)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    const auto folder = std::filesystem::temp_directory_path();
    // The engine runs before the first benchmark and stops after the last, so all of them share
    // one start.
    engine::loop::start({.resources = paths::resources, .documents = folder, .temporary = folder, .caches = folder,
                         .window = false});
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    engine::loop::stop();
}
