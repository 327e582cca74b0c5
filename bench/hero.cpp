// One hero of the usual size (30 bones, 40 slots, 60 timelines with curved keys) for one frame: advanced, posed and
// batched, at most 40 µs. The floor is what nothing can save: placing the bones and the corners of the pictures.
#include <benchmark/benchmark.h>

#include "engine/guard.hpp"
#include "game/display/drawn_skeleton.hpp"
#include "skeleton/skeleton_json.hpp"

namespace {

using skeletal::json;

constexpr int bones = 30, slots = 40;

// Thirteen keys, from 0 to 2.4 s, swing between -value and value, so there is always movement to
// work out between two of them.
json curved_keys(const char* field, float value) {
    json keys = json::array();
    for (int i = 0; i <= 12; ++i)
        keys.push_back({{"time", i * 0.2},
                        {field, i % 2 ? value : -value},
                        {"curve", 0.33},
                        {"c2", 0.1},
                        {"c3", 0.67},
                        {"c4", 0.95}});
    return keys;
}

std::shared_ptr<json> figure() {
    json record, clip, attachments;
    for (int i = 0; i < bones; ++i) {
        std::string name = "bone" + std::to_string(i);
        record["bones"].push_back(
            {{"name", name}, {"x", 10}, {"rotation", i * 7}, {"transform", i % 3 ? "normal" : "noScale"}});
        // Bone 0 is the root. Bone 10 hangs on 3, 3 on 1 and 1 on 0, so a parent always has the
        // lower number and is listed before its children.
        if (i) record["bones"].back()["parent"] = "bone" + std::to_string(i / 3);
        // 25 bones with two timelines each make 50, and the attachments of ten slots below bring
        // them to 60.
        if (i < 25) clip["bones"][name]["rotate"] = curved_keys("angle", 20);
        if (i < 25) clip["bones"][name]["translate"] = curved_keys("x", 3);
    }
    // With 40 slots on 30 bones, bones 0 to 9 carry two slots each.
    for (int i = 0; i < slots; ++i) {
        std::string name = "slot" + std::to_string(i);
        record["slots"].push_back(
            {{"name", name}, {"bone", "bone" + std::to_string(i % bones)}, {"attachment", "part"}});
        attachments[name]["part"] = {{"path", "part"}, {"width", 30}, {"height", 20}};
        // Both keys name the picture that is already there, so the timeline has to be worked
        // through while the look stays the same.
        if (i < 10) clip["slots"][name]["attachment"] = {{{"name", "part"}}, {{"time", 1}, {"name", "part"}}};
    }
    record["skins"] = {{{"name", "default"}, {"attachments", attachments}}};
    record["animations"]["dance"] = clip;
    return std::make_shared<json>(std::move(record));
}

void one_hero(benchmark::State& state) {
    auto atlas = std::make_shared<skeletal::atlas>();
    atlas->parselua(
        {{"pages", {{{"texture", {{"filename", "images/part.png"}}}}}},
         {"regions", {{{"name", "part"}, {"page", 1}, {"width", 30}, {"height", 20}, {"u2", 1}, {"v2", 1}}}}});
    engine::set_error_listener([](const auto&) { return true; });  // there is no such picture, and nothing is shown
    engine::group stage;
    auto hero = drawn_skeleton::make(
        std::make_shared<skeletal::skeleton_json>(atlas)->readSkeletonData(figure()), stage);
    // The clip repeats, so the hero goes on moving however many frames the benchmark runs.
    hero->state->setAnimationByName(1, "dance", true);
    for (auto _ : state) hero->update(1 / 60.f);
    // All slots show the same picture of one page and should fit into a single mesh. Any other
    // number means that the time is for a different way of drawing.
    if (hero->batches != 1) state.SkipWithError("the hero is not drawn as one mesh");
}
BENCHMARK(one_hero)->Unit(benchmark::kMicrosecond);

void floor_of_one_hero(benchmark::State& state) {
    std::vector<skeletal::transform> placed(bones);
    std::vector<engine::mesh::vertex> corners(slots * 4);
    float turn = 0;
    for (auto _ : state) {
        turn += 0.1f;
        for (int i = 0; i < bones; ++i) {
            skeletal::vec2 axis = skeletal::direction(turn + i);
            // Each bone is turned and lies 10 from its parent, the same distance as in figure.
            skeletal::transform own{axis, skeletal::left_of(axis), {10, 0}};
            // The parent, i / 3, has a lower number and is already placed for this frame. Walking
            // the bones in another order would mix in places from the frame before.
            placed[i] = i ? placed[i / 3] * own : own;
        }
        for (int i = 0; i < slots * 4; ++i) {
            // Four corners belong to a slot: corner 125 is corner 1 of slot 31, which sits on bone
            // 1, at (-15, 10). The offsets are half of the 30 by 20 picture.
            skeletal::vec2 at = placed[i / 4 % bones]({i % 4 < 2 ? -15.f : 15.f, i % 2 ? 10.f : -10.f});
            corners[i] = {at.x, at.y, 0, 0};
        }
        benchmark::DoNotOptimize(corners.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(floor_of_one_hero)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
