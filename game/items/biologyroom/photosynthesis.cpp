#include "game/frame/sounds.hpp"
#include "game/items/biologyroom/projector_screen.hpp"
#include "game/items/biologyroom/swarm.hpp"

namespace biologyroom {

namespace {

// How a sunflower lives: air, food from the ground, light, and water.
class photosynthesis : public lesson {
public:
    using lesson::lesson;

private:
    enum { air = 1, vitamins, sunlight, water };

    void show(int stage, bool first) override {
        constexpr const char* sounds[] = {"projector_flower_touch_3", "projector_flower_touch_1",
                                          "projector_flower_touch_2", "projector_flower_touch_4"};
        if (!first) sounds::play_sound(sounds[stage - 1]);
        const auto let_drift = [stage](swarm& one, int in_stage) {
            if (stage == in_stage) one.start();
            else if (stage == in_stage % 4 + 1) one.stop();
        };
        let_drift(bubbles_, air);
        let_drift(dots_, vitamins);
        let_drift(drops_, water);
        if (stage == sunlight) pulse("sun_shine", 1.3f, 1500), pulse("sun", 1.1f, 1500);
        if (stage == water) grow("sun_shine", 1, 1, 250), grow("sun", 1, 1, 1500);
    }

    swarm bubbles_{picture_, {.pictures = {"images/rooms/biologyroom/co2.png"}, .size = {8, 7}, .count = 10,
                              .from = {{-95, -70, -30, -30}}, .to = {{-40, -15, -20, -5}}}};
    swarm dots_{picture_, {.pictures = {"images/rooms/biologyroom/vitamin.png"}, .size = {7, 7}, .count = 16,
                           .from = {{-70, 20, -20, 50}, {20, 20, 70, 50}}, .to = {{-30, 22, 0, 35}, {0, 22, 30, 35}}}};
    swarm drops_{picture_, {.pictures = {"images/rooms/biologyroom/photosynthesis_water.png"}, .size = {7, 10},
                            .count = 16, .from = {{-60, 45, -30, 50}, {30, 45, 60, 50}},
                            .to = {{-30, 22, 0, 35}, {0, 22, 30, 35}}, .points_ahead = true}};
};

}  // namespace

void add_photosynthesis(room_item& item) { item.own<photosynthesis>(item); }

}  // namespace biologyroom
