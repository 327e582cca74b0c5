// A real finger is never quite still. Whoever presses a thing without carrying it anywhere has changed nothing.
#include <gtest/gtest.h>

#include "game/frame/heading.hpp"
#include "tests/game/visiting.hpp"

namespace {

using engine::touch_phase;

// Runs once for each room. A thing is scrolled to a place, its state noted with place_of, then
// touch() puts the finger down on it and tremble() shakes and lifts it. Afterwards place_of must
// give the same again.
class trembling : public visiting, public testing::WithParamInterface<std::string> {
protected:
    struct place {
        float scrolled;
        std::string holder;
        engine::point at;  // in the room
        float angle;
    };
    static place place_of(const room_item& thing) {
        // The thing's origin goes to screen coordinates and from there into the room's, so that
        // scrolling doesn't show up as a move of the thing; it is noted on its own.
        return {rooms::current()->wrapper()->back().x, thing.parent_idx, room().to_local(thing.to_content({})),
                thing.rotate_group->rotation};
    }

    // Scrolls so that the thing's middle lies there on the screen, as far as the room goes.
    static void bring(room_item& thing, float x) {
        room_wrapper& wrapper = *rooms::current()->wrapper();
        wrapper.stop_slideout(true);
        // The room moves by as much as the thing's middle is away from x. With the room at -100
        // and the middle at 400, x = 150 gives -350. The clamp keeps that between the right end
        // and 0, and needs the right end not to be above 0.
        const float to = wrapper.back().x + x - thing.bounds_without_shadow().centre().x;
        wrapper.scroll_to(std::clamp(to, wrapper.right_end(), 0.0f));
    }

    // Where a finger finds what is seen of it; nowhere, if something else hides it, which heeds nobody meanwhile.
    static bool touch(room_item& thing, engine::point& at) {
        // With all other items disabled, the touch can't go to a neighbour that overlaps this one.
        // Both ways out must call enable_all(), or the room would stay deaf for the next thing.
        for (auto& [idx, other] : room().items_array)
            if (other) other->enabled = other == &thing;
        const engine::box drawn = thing.bounds_without_shadow(), screen = engine::screen::play_area();
        // Only the part on the screen is tried, 1 inside its edges. A thing from -40 to 60 on a
        // screen that begins at 0 gives 1 to 60, and the first try is at 30.5.
        const float left = std::max(drawn.x_min, screen.x_min + 1), right = std::min(drawn.x_max, screen.x_max - 1);
        for (float down : {0.5f, 0.8f, 0.2f})
            for (float across : {0.5f, 0.8f, 0.2f}) {
                at = {left + (right - left) * across, drawn.y_min + drawn.height() * down};
                finger(touch_phase::began, at);
                const engine::display_object* held = engine::touch::focus();
                // The touch may be held by a part of the thing instead of the thing itself. On
                // success the finger stays down, and tremble() goes on from there.
                if (held && (held == &thing || held->is_inside(thing))) {
                    enable_all();
                    return true;
                }
                finger(touch_phase::moved, {at.x, -1000});  // off a button, which it may be on
                engine::touch::cancel_all();
            }
        enable_all();
        return false;
    }
    static void enable_all() {
        for (auto& [idx, item] : room().items_array)
            if (item) item->enabled = true;
    }

    static void tremble(engine::point at) {
        // No step leads further than 1 from the start, and the last one is back at it, so the
        // finger is lifted where it came down, after 300 ms.
        for (const engine::point off : {engine::point{1, 0}, {0, 0}, {-1, 0}, {0, 1}, {0, 0}}) {
            finger(touch_phase::moved, {at.x + off.x, at.y + off.y});
            run(60);
        }
        finger(touch_phase::ended, at);
    }
};

TEST_P(trembling, moves_nothing) {
    enter("scene_" + GetParam());
    // The things are gathered before the first touch, and as references that are tested again
    // before each use, since a thing may be gone by then.
    std::vector<engine::ref<room_item>> things;
    for (room_item* each : room().moveable_objects.all()) {
        room_item* holder = each->parent_obj.get();
        const bool grows = holder && !holder->insert_item.present();  // it is picked by a touch
        if (each->as_hero() || grows) continue;
        // What lies in a closed holder isn't shown and would be left out below, so the holder is
        // opened first.
        if (holder && holder->open.present()) holder->open(true, true);
        if (each->shown()) things.push_back(*each);
    }
    run(500);
    const engine::box screen = engine::screen::play_area();
    int touched = 0;
    for (const auto& thing : things) {
        if (!thing) continue;
        const float half = thing->bounds_without_shadow().width() / 2;
        // The outer two places leave a quarter of the thing beyond the screen's edge, the inner
        // two keep it 3 clear of it. With a width of 80 and an edge at 0, its middle goes to 20
        // and to 43.
        for (const float x :
             {screen.x_min + half / 2, screen.x_min + half + 3, screen.x_max - half - 3, screen.x_max - half / 2}) {
            if (!thing) break;
            bring(*thing, x);
            run(100);
            const std::string name = thing->idx;
            const place before = place_of(*thing);
            engine::point at;
            if (!touch(*thing, at)) continue;
            ++touched;
            tremble(at);
            run(1000);
            SCOPED_TRACE(name + " touched at " + std::to_string(int(at.x)) + ", " + std::to_string(int(at.y)));
            ASSERT_TRUE(thing);
            const place after = place_of(*thing);
            EXPECT_NEAR(after.scrolled, before.scrolled, 0.1);
            EXPECT_EQ(after.holder, before.holder);
            EXPECT_LT(distance(after.at, before.at), 1)
                << "it lies " << after.at.x - before.at.x << ", " << after.at.y - before.at.y << " beside its place";
            EXPECT_NEAR(after.angle, before.angle, 0.1);
        }
    }
    // Places where no touch took hold were skipped in silence, so this makes sure that enough was
    // tried: with 20 things, more than 10 of the 80 touches must have held.
    EXPECT_GT(touched, int(things.size()) / 2) << "of four touches each";
}

INSTANTIATE_TEST_SUITE_P(in, trembling,
                         testing::Values("artroom", "biologyroom", "cafeteria", "chemistryroom", "classroom", "gym",
                                         "hall", "musicroom"),
                         [](const auto& room) { return room.param; });

}  // namespace
