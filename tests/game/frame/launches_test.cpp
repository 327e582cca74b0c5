#include "tests/game/frame/launches.hpp"

#include "engine/display/picture.hpp"
#include "engine/render/painter.hpp"
#include "engine/render/surface.hpp"

namespace {

// Each is a fork, without the threads of the process that has drawn before.
TEST_F(launches, draw_after_others_have_drawn) {
    auto draw = [] {
        engine::drawn_texture picture(8, 8);
        engine::painter(picture.as_surface(), {}).draw(engine::create<engine::rectangle>(8, 8));
        EXPECT_EQ(picture.read_back(4, 4, 1, 1).size(), 1u);
    };
    engine::loop::start({.resources = paths::resources, .documents = documents(), .temporary = root / "temporary",
                         .caches = root / "caches", .window = false});
    draw();
    engine::loop::stop();
    launch([&] {
        alarm(20);
        draw();
    });
}

}  // namespace
