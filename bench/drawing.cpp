// 10,000 moving sprites of one page, at most a millisecond. Beside it stands the least that any way to draw them needs:
// copying their vertices into the card's buffer. Only the processor time until the card has its orders counts.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <cstring>

#include "engine/display/picture.hpp"
#include "engine/files.hpp"
#include "engine/render/painter.hpp"
#include "engine/render/window.hpp"
#include "tests/paths.hpp"

using namespace engine;

namespace {

constexpr int count = 10'000;
constexpr const char* star = "images/effects/star.png";

// The card paints nothing, so that its work, which here is the processor's, doesn't count.
surface target() {
    static drawn_texture screen(1136, 640);
    surface unseen = screen.as_surface();
    unseen.unseen = true;
    return unseen;
}

float place_x(int i) { return float(i % 400) + 10; }
float place_y(int i) { return float(i % 290) + 10; }

void let_card_finish(benchmark::State& state) {
    state.PauseTiming();
    glFinish();
    state.ResumeTiming();
}

void copy_vertices(benchmark::State& state) {
    const texture_region picture = on_page(*find_picture(star));
    std::vector<vertex> vertices;
    std::vector<std::uint16_t> indices;
    for (int i = 0; i < count; ++i) {
        const float x = 2 * place_x(i), y = 2 * place_y(i);
        for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(std::uint16_t(4 * i + corner));
        vertices.push_back({x - 4, y - 4, picture.u0, picture.v0, ~0u});
        vertices.push_back({x - 4, y + 4, picture.u0, picture.v1, ~0u});
        vertices.push_back({x + 4, y + 4, picture.u1, picture.v1, ~0u});
        vertices.push_back({x + 4, y - 4, picture.u1, picture.v0, ~0u});
    }
    batch to(target());
    to.use({.page = picture.page, .window = {0, 0, 1136, 640}});
    const auto [v, i, first] = to.add(4 * count, 6 * count);
    for (auto _ : state) {
        std::memcpy(v, vertices.data(), vertices.size() * sizeof(vertex));
        std::memcpy(i, indices.data(), indices.size() * sizeof(std::uint16_t));
        benchmark::ClobberMemory();
    }
}

void draw_sprites(benchmark::State& state) {
    group all;
    for (int i = 0; i < count; ++i) {
        auto& sprite = all.add<image>(star, 4, 4);
        sprite.x = place_x(i), sprite.y = place_y(i);
    }
    float turn = 0;
    for (auto _ : state) {
        turn += float(state.range(0));
        for (const auto& sprite : all.children()) sprite->x += 0.001f, sprite->rotation = turn;
        painter(target(), {2, 0, 0, 2, 0, 0}).draw(all);
        let_card_finish(state);
    }
}

BENCHMARK(copy_vertices)->Unit(benchmark::kMicrosecond);
BENCHMARK(draw_sprites)->ArgName("turning")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace

int main(int argc, char** argv) {
    files::use(files::folder::resources, paths::resources);
    window::open({.window = false});
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
