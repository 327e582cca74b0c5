// A room of 800 objects in nested groups, against the least that its places need: as many plain transforms, multiplied.
#include <benchmark/benchmark.h>

#include "engine/display/picture.hpp"
#include "engine/events.hpp"
#include "engine/stage.hpp"
#include "engine/step.hpp"
#include "engine/timers.hpp"

using namespace engine;

namespace {

// 100 items of 7 parts and their own group make 100 * (7 + 1) = 800 objects, not counting the room
// itself.
constexpr int items = 100, parts = 7;  // and a group for each item

struct place {
    float x, y, rotation, width, height;
};

// Parts 0, 3 and 6 are turned by 15, the others stand straight. Item 70, part 4 gives x = 490 %
// 480 = 10, y = 40 and no rotation.
place place_of(int item, int part) { return {float(item * 7 % 480), float(part * 10), part % 3 ? 0.f : 15.f, 20, 10}; }

// The caller has to remove the room and empty the graveyard, or its objects are still there in the
// next benchmark.
group& build_room() {
    group& room = create<group>();
    for (int item = 0; item < items; ++item) {
        group& whole = room.add<group>();
        whole.x = float(item);
        for (int part = 0; part < parts; ++part) {
            const place at = place_of(item, part);
            auto& made = whole.add<rectangle>(at.width, at.height);
            made.x = at.x, made.y = at.y, made.rotation = at.rotation;
        }
    }
    return room;
}

void multiply_places(benchmark::State& state) {
    std::vector<place> places;
    for (int item = 0; item < items; ++item)
        for (int part = 0; part < parts; ++part) places.push_back(place_of(item, part));
    for (auto _ : state) {
        box all = nowhere;
        for (std::size_t i = 0; i < places.size(); ++i) {
            const auto& [x, y, rotation, w, h] = places[i];
            // The places lie item by item, so the whole-number division gives the item back: i =
            // 15 is part 1 of item 2, whose group stands at x = 2, as in build_room.
            const transform whole = placed(float(i / parts), 0, 0, 1, 1);
            // The group's transform stands on the left, so the part is turned and moved first and
            // then shifted with its group. The box is centred on the part's origin.
            const box seen = (whole * placed(x, y, rotation, 1, 1))(box{-w / 2, -h / 2, w / 2, h / 2});
            all.include({seen.x_min, seen.y_min}), all.include({seen.x_max, seen.y_max});
        }
        benchmark::DoNotOptimize(all);
    }
}

void measure_room(benchmark::State& state) {
    group& room = build_room();
    for (auto _ : state) benchmark::DoNotOptimize(room.content_bounds());
    // Removal comes after the loop, so only the measuring of the bounds is timed.
    room.remove();
    empty_graveyard();
}

// All of them decline it, so that every object is asked.
void touch_room(benchmark::State& state) {
    group& room = build_room();
    float x = 0;
    // The finger goes down before the loop, so that the moves in it belong to a touch that has
    // begun.
    touch::finger(touch_phase::began, 1, 240, 30);
    for (auto _ : state) {
        // x flips between 1 and 0, so the finger goes from 241 to 240 and back and no move repeats
        // the place before it.
        touch::finger(touch_phase::moved, 1, 240 + (x = 1 - x), 30);
        touch::deliver();
    }
    touch::cancel_all();
    room.remove();
    empty_graveyard();
}

void build_and_free_plain(benchmark::State& state) {
    struct plain {
        virtual ~plain() = default;
        // Together with the pointer to the virtual table, this makes a plain object as large as a
        // rectangle, so both benchmarks ask for blocks of like size.
        char content[sizeof(rectangle) - sizeof(void*)] = {};
    };
    for (auto _ : state) {
        std::vector<std::unique_ptr<plain>> room;
        for (int i = 0; i < items * (parts + 1); ++i) room.push_back(std::make_unique<plain>());
        benchmark::DoNotOptimize(room.data());
    }
}

// With a timer and a per-frame listener for every eighth object.
void build_and_remove_room(benchmark::State& state) {
    for (auto _ : state) {
        group& room = build_room();
        // The room's direct children are the 100 groups, which is one in eight of the 800 objects.
        for (auto& item : room.children()) {
            start_timer(*item, 1000, [] {});
            events::each_frame(*item, events::moment::enter_frame, [] {});
        }
        room.remove();
        empty_graveyard();
        // The timers get a pass after their owners have gone, still inside the timed round.
        timers::fire();
    }
}

BENCHMARK(multiply_places)->Unit(benchmark::kMicrosecond);
BENCHMARK(measure_room)->Unit(benchmark::kMicrosecond);
BENCHMARK(touch_room)->Unit(benchmark::kMicrosecond);
BENCHMARK(build_and_free_plain)->Unit(benchmark::kMicrosecond);
BENCHMARK(build_and_remove_room)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
