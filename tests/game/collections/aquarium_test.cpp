// The hall's tank as a child meets it: who swims there, and what a finger and the can of food do.
#include "game/collections/aquarium/aquarium_tank.hpp"
#include "game/collections/aquarium/food_can.hpp"
#include "game/collections/aquarium/garden_eel.hpp"
#include "game/collections/load.hpp"
#include "game/frame/lib_database.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/particles/load.hpp"
#include "tests/game/visiting.hpp"

using engine::json;
using engine::point;
using engine::touch_phase;

namespace {

// Every test stocks the tank anew and then works it with a simulated finger. Fish, food and sound
// are looked up afresh by name, so nothing is kept from a hall that has been left.
class the_tank : public visiting {
protected:
    the_tank() {
        particles::load();
        collections::load();
        remember("hall", R"({"items": {}})");        // without its intro, which takes all touches
    }
    // A test also fails if the game has reported an error. front() is evaluated only when the
    // check fails, so an empty list is never read.
    ~the_tank() override { EXPECT_TRUE(errors.empty()) << errors.front(); }

    // The fish are written while another scene is open, so the hall that is entered next finds
    // them. Keys count up from placeholder_1, so an id may occur more than once.
    void stock(std::initializer_list<json> ids) {
        enter("scene_classroom");
        json fishies = json::object();
        for (const json& id : ids) fishies["placeholder_" + std::to_string(fishies.size() + 1)] = {{"id", id}};
        lib_database::set_data("aquarium", "fishies", fishies);
        enter("scene_hall");
        see(*tank().item("frame"));
        run(500);
    }
    static aquarium_tank& tank() { return thing("aquarium").part<aquarium_tank>("aquarium"); }
    // Keeps those of fish_1 to fish_20 that are of type T. A tank with more than 20 would be
    // counted short.
    template <class T>
    static std::vector<T*> all() {
        std::vector<T*> found;
        for (int n = 1; n <= 20; ++n)
            if (auto* fish = tank().item<T>("fish_" + std::to_string(n))) found.push_back(fish);
        return found;
    }
    static fish_food food() {
        fish_food found;
        // Slots count from 1, and an empty one answers null.
        for (int slot = 1; slot <= lib_pyrrix::GetMaxParticles(); ++slot)
            if (auto piece = lib_pyrrix::GetParticle(slot); piece && piece->typeName() == food_can::food)
                found.push_back(std::move(piece));
        return found;
    }
    // So many moves to and fro over the water, with the can in the hand. Answers how many pieces were gone before their
    // time.
    int shake(int moves) {
        int eaten = 0;
        const point middle = tank().item("frame")->content_bounds().centre();
        for (int i = 0; i < moves; ++i) {
            // The pieces are noted before the finger moves. One that has lost its object
            // afterwards and is younger than 900 counts as eaten, while an older one may have
            // ended by itself.
            const auto before = food();
            finger(touch_phase::moved, {middle.x + float(i % 20), middle.y - 50});
            eaten += int(std::ranges::count_if(before, [](const auto& piece) {
                return !piece->object && lib_pyrrix::now() - piece->startTime < 900;
            }));
        }
        return eaten;
    }
    static bool rattles() { return engine::audio::playing(thing("aquarium_food").sound_channel); }
};

TEST_F(the_tank, holds_the_fish_of_the_album_and_they_keep_swimming) {
    // Twelve entries go in, and seven swimmers and two eels come out. Three entries ask for an eel
    // or are repeated, so the number of entries says nothing about the number of fish.
    stock({99, "1", 1, 2, 2, 7, 11, 20, 26, 27, 28, 27});
    const auto fish = all<swimming_fish>();
    EXPECT_EQ(fish.size(), 7u);
    ASSERT_EQ(all<garden_eel>().size(), 2u) << "there are two holes";
    EXPECT_NE(all<garden_eel>()[0]->parent(), all<garden_eel>()[1]->parent());

    std::map<swimming_fish*, float> way;
    std::set<int> depths;
    // 600 rounds of 100. The way is summed up round by round, so a fish that swims to and fro gets
    // its full distance though it ends where it began.
    for (int i = 0; i < 600; ++i) {
        std::map<swimming_fish*, point> before;
        for (auto* one : fish) before[one] = {one->x, one->y};
        run(100);
        for (auto* one : fish) {
            way[one] += std::hypot(one->x - before[one].x, one->y - before[one].y);
            depths.insert(one->band());
            // A fish that changes its band must also move to that band's group, or it would be
            // drawn at the wrong depth.
            EXPECT_EQ(one->parent(), &tank().band(one->band()));
            EXPECT_TRUE(one->x > -210 && one->x < 210 && one->y > 0 && one->y < 135) << one->x << ", " << one->y;
        }
    }
    for (const auto& [one, distance] : way) EXPECT_GT(distance, 600) << "fish " << one->id << " idles";
    // Between them the fish must have been in six different bands.
    EXPECT_EQ(depths.size(), 6u);
}

TEST_F(the_tank, sends_its_fish_to_a_finger) {
    stock({1, 2, 3, 4, 5});
    const point at{-50, 60};
    tap(tank().to_content(at));
    EXPECT_GT(tank().speed_multiplier(), 2);
    // A fish counts once it has been within 40 points of the finger, so they needn't all be there
    // together.
    std::set<swimming_fish*> came;
    for (int i = 0; i < 400; ++i) {
        run(20);
        for (auto* one : all<swimming_fish>())
            if (std::hypot(one->x - at.x, one->y - at.y) < 40) came.insert(one);
    }
    EXPECT_EQ(came.size(), 5u);
    // The hurry wears off within these 8000.
    EXPECT_EQ(tank().speed_multiplier(), 1);
}

TEST_F(the_tank, is_fed_from_the_can) {
    stock({1, 2, 3, 4, 5, 6});
    room_item& can = thing("aquarium_food");
    finger(touch_phase::began, can.content_bounds().centre());
    EXPECT_EQ(shake(49), 0) << "it falls in front of the fish";
    EXPECT_GT(food().size(), 5u);
    EXPECT_TRUE(rattles());
    EXPECT_GT(shake(150), 0);
    // Below the water, whose fish stay above 135. One move back over it must keep the rattle
    // going.
    finger(touch_phase::moved, tank().to_content({0, 220}));
    run(200);
    shake(1);
    run(400);
    EXPECT_TRUE(rattles()) << "it was away for a moment only";
    finger(touch_phase::ended, tank().to_content({0, 220}));
    run(300);
    EXPECT_FALSE(rattles());
    run(1000);
    EXPECT_TRUE(food().empty());
    EXPECT_EQ(can.part("can").rotation, 0);

    // This time the finger is still down when the scene changes.
    finger(touch_phase::began, can.content_bounds().centre());
    shake(60);
    enter("scene_classroom");
    EXPECT_TRUE(food().empty()) << "it went with the hall";
}

}  // namespace
