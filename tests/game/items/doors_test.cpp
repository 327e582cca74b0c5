#include <gmock/gmock.h>

#include "engine/display/picture.hpp"
#include "tests/game/visiting.hpp"

namespace {

class doors : public visiting {
protected:
    // What is seen of all that turns, and whether it lies flat.
    static std::vector<std::pair<std::string, bool>> look(const room_item& item) {
        std::vector<std::pair<std::string, bool>> seen;
        for (const auto& [name, described] : item.part_data()) {
            if (!described.contains("hinge")) continue;
            const auto& leaf = item.part<engine::picture>(name);
            seen.emplace_back(name, leaf.shown());
            EXPECT_EQ(leaf.corners, engine::corners{}) << item.idx << " " << name;
        }
        return seen;
    }
};

TEST_F(doors, end_as_if_they_had_never_moved_however_fast_one_taps) {
    for (auto scene : {"scene_hall", "scene_cafeteria", "scene_biologyroom", "scene_musicroom", "scene_gym"}) {
        enter(scene);
        for (const auto& [name, item] : room().items_array) {
            if (!item || !item->open.present() || look(*item).empty()) continue;
            for (bool on : {true, false}) {
                item->open(on, true);
                const auto still = look(*item);
                item->open(!on);
                run(50);
                item->open(on);
                run(100);
                item->open(!on);
                run(20);
                item->open(on);
                run(500);
                EXPECT_EQ(look(*item), still) << name << on;
            }
        }
    }
}

}  // namespace
