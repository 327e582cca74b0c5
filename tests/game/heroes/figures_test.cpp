// The heroes as the bake makes them: everything that they wear and do can be read, and stands where the game expects it.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "skeleton/animation_state.hpp"
#include "skeleton/skeleton_json.hpp"
#include "tests/paths.hpp"

namespace {

namespace fs = std::filesystem;
using namespace skeletal;

fs::path images() { return fs::path(paths::resources) / "images"; }

json load(const fs::path& file) { return json::parse(std::ifstream(file)); }

std::shared_ptr<skeleton_data> read_heroes(const fs::path& folder, float scale) {
    auto regions = std::make_shared<atlas>();
    regions->parselua(load(folder / "animal_atlas.json"));
    auto reader = std::make_shared<skeleton_json>(regions);
    reader->scale = scale;
    auto data = reader->readSkeletonData(std::make_shared<json>(load(folder / "animal_skeleton.json")));
    for (const auto& clip : fs::directory_iterator(images() / "spine/animations"))
        reader->readAnimation(load(clip.path()), clip.path().stem().string().substr(5), *data);  // after "anim_"
    return data;
}

TEST(heroes, can_wear_and_play_all_there_is) {
    EXPECT_NO_THROW(read_heroes(images() / "spine", .2644230769230769f));
    EXPECT_NO_THROW(read_heroes(images() / "spine_minigame", .25f));
}

TEST(heroes, have_all_clothes_of_the_shop) {
    const auto data = read_heroes(images() / "spine", 1);
    const json shop = load(fs::path(paths::resources) / "data/shop_items.json")["clothes"],
               pictures = load(fs::path(paths::resources) / "pictures.json")["pictures"];
    for (const auto& [list, kind] : {std::pair{"dresses", "dress_"}, {"hats", "hat_"}, {"glasses", "glasses_"}})
        for (std::size_t id = 1; id <= shop[list].size(); ++id) {
            const std::string piece = kind + std::to_string(id);
            EXPECT_TRUE(data->findSkin(piece)) << piece;
            EXPECT_TRUE(pictures.contains("images/clothes/" + piece + ".png")) << piece;
        }
}

TEST(heroes, show_their_head_alone_in_a_whole_suit) {
    const auto data = read_heroes(images() / "spine", 1);
    const std::size_t heroes = load(fs::path(paths::resources) / "data/heroes/heroes.json").size();
    for (std::size_t hero = 1; hero <= heroes; ++hero) {
        const auto head = data->findSkin("animal_" + std::to_string(hero) + "_head");
        ASSERT_TRUE(head) << hero;
        std::set<std::string> shown;
        for (const auto& entry : head->entries()) shown.insert(entry.name);
        EXPECT_TRUE(shown.contains("head")) << hero;
        for (const char* covered : {"body", "tail", "arm_front", "leg_front"}) EXPECT_FALSE(shown.contains(covered)) << hero;
    }
}

TEST(heroes, look_left_and_stand_on_the_ground) {
    auto data = read_heroes(images() / "spine", .2644230769230769f);
    skeleton zenko(data);
    zenko.x_scale = zenko.y_scale = -1;  // as the game draws them; there y grows downwards
    zenko.set_skin(data->findSkin("animal_1"));
    zenko.setToSetupPose();
    zenko.updateWorldTransform();
    const auto place = [&](const char* bone) { return zenko.bones[data->findBone(bone)].world.origin; };
    EXPECT_NEAR(place("EYE l").x, -31, .5);
    EXPECT_NEAR(place("EYE l").y, -127, .5);
    EXPECT_NEAR(place("EYE r").x, 21, .5);
    EXPECT_NEAR(place("BODY").y, -13, .5);

    float lowest = -1000;
    for (int slot = 0; slot < int(zenko.slots.size()); ++slot)
        if (const auto& shown = zenko.slots[slot].attachment; shown && shown->drawn())
            zenko.place_vertices(slot, *shown, [&](std::size_t, vec2 at) { lowest = std::max(lowest, at.y); });
    EXPECT_NEAR(lowest, 0, 4);
}

}  // namespace
