// Every room of the game as designers laid it out.
#include <gtest/gtest.h>

#include "game/devtools/driver/driver.hpp"
#include "game/items/load.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/ui/scene_switch.hpp"
#include "playing.hpp"

namespace {

class all_rooms : public playing {};

TEST_F(all_rooms, lie_on_the_first_visit_as_they_were_laid_out) {
    for (const std::string& name : room_layout::rooms()) {
        const room_layout layout = room_layout::of(name);
        enter("scene_" + name);
        room_object& room = *rooms::current()->wrapper()->room();
        for (const item_placement& placement : layout.room_items_def) {
            room_item* item = room.find(placement.name);
            ASSERT_TRUE(item) << name << ": " << placement.name;
            EXPECT_EQ(item->parent_idx, placement.default_parent.idx) << name << ": " << placement.name;
            if (!item->is_moveable) continue;
            EXPECT_NEAR(item->x, placement.x, 1) << name << ": " << placement.name;
            EXPECT_NEAR(item->y, placement.y, 1) << name << ": " << placement.name;
        }
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(all_rooms, load_behind_their_bar) {
    enter("scene_hall");
    std::vector<std::pair<double, double>> told;
    engine::events::listen(*this, "loading_progress", [&](const engine::event& event) {
        told.emplace_back(event.fields["time"], event.fields["progress"]);
    });
    enter("scene_wardrobe");
    ASSERT_GT(told.size(), 7u);
    EXPECT_EQ(told.front(), std::pair(50.0, double(0.05f)));
    EXPECT_EQ(told.back(), std::pair(100.0, 1.0));
    EXPECT_TRUE(std::ranges::is_sorted(told, {}, &std::pair<double, double>::second));
}

TEST_F(all_rooms, are_entered_by_the_driver_as_through_a_door) {
    driver commands;
    for (const std::string& name : room_layout::rooms()) {
        EXPECT_EQ(commands.answer("go scene_" + name).find("error"), std::string::npos) << name;
        EXPECT_EQ(engine::scenes::current(), "scene_" + name);
        EXPECT_FALSE(is_scene_changing());
    }
    EXPECT_NE(commands.answer("go scene_nowhere").find("error"), std::string::npos);
}

TEST_F(all_rooms, give_way_to_another_at_every_moment_of_being_built) {
    enter("scene_wardrobe");
    constexpr double just_before = 0.003;  // the next step of building, in the same step of the game
    for (double after = just_before; after < 700; after += engine::step_ms) {
        lib_ui::gotoScene_with_loading("scene_gym");
        engine::start_timer(engine::stage(), after, [] { lib_ui::gotoScene_with_loading("scene_wardrobe"); });
        run(after + 50);
    }
    run(2000);
    EXPECT_EQ(engine::scenes::current(), "scene_wardrobe");
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Ten minutes with a child.
TEST_F(all_rooms, survive_a_child) {
    enter("scene_hall");
    std::mt19937 child(7);
    auto any = [&](float low, float high) { return std::uniform_real_distribution<float>(low, high)(child); };
    auto anywhere = [&] { return engine::point{any(-70, 550), any(0, 320)}; };
    const auto& names = room_layout::rooms();
    while (engine::clock::game_ms() < 600'000) {
        const float mood = any(0, 1);
        if (mood < 0.3f) {
            tap(anywhere());
        } else if (mood < 0.95f) {
            drag(anywhere(), anywhere(), any(50, 900));
        } else if (mood < 0.97f) {
            engine::loop::suspend();
            engine::loop::resume(60);
        } else if (mood < 0.98f) {
            enter("scene_" + names[child() % names.size()]);
        }
        run(any(0, 400));
    }
    enter("scene_hall");
    run(6000);
    const room_object& hall = *rooms::current()->wrapper()->room();
    std::map<std::string, int> seen;
    count(engine::stage(), seen);
    for (const item_placement& placement : hall.layout.room_items_def)
        EXPECT_EQ(seen[placement.name], 1) << placement.name;
    for (const auto& [name, times] : seen) EXPECT_TRUE(times == 1 || !name.starts_with("character_")) << name;
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
