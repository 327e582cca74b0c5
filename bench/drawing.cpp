// 10,000 sprites of one page that all move, against the least that must be done: copying their vertices into the buffer.
#include <benchmark/benchmark.h>

#include <GLES3/gl3.h>

#include <cstring>

#include "engine/display/picture.hpp"
#include "engine/files.hpp"
#include "engine/render/painter.hpp"
#include "engine/render/window.hpp"

using namespace engine;

namespace {

constexpr int count = 10'000;

void open() {
    files::use(files::folder::resources, RESOURCES);
    window::open({.window = false});
}

// What both have in common: a target of one pixel, so that nothing is spent on filling it.
drawn_texture& target() {
    static drawn_texture instance(1, 1);
    return instance;
}

void copy_vertices(benchmark::State& state) {
    open();
    std::vector<vertex> vertices(count * 4);
    std::vector<std::uint16_t> indices(count * 6);
    const look like = {.page = &white(), .window = {0, 0, 1, 1}};
    for (auto _ : state) {
        batch to(target().as_surface());
        const auto [v, i, first] = to.add(like, count * 4, count * 6);
        std::memcpy(v, vertices.data(), vertices.size() * sizeof(vertex));
        std::memcpy(i, indices.data(), indices.size() * sizeof(std::uint16_t));
        to.forget();
    }
}
BENCHMARK(copy_vertices)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
