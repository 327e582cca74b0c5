/*
 * Fills the sky with ten clouds and moves them a little each frame. The direction is drawn once
 * for the whole sky, while height, pace and size are drawn per cloud, at the start and again
 * whenever one wraps round. A wrapped cloud keeps its picture file.
 */
#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

namespace {

constexpr float sky_left = -100, sky_right = 1120;

// They all drift the same way; who leaves at one end comes in at the other as a new cloud.
class sky : public engine::mortal {
public:
    explicit sky(room_item& item) {
        constexpr int count = 10;
        constexpr float apart = 120;
        for (int n = 0; n < count; ++n) {
            const std::string picture = "cloud" + std::to_string(engine::random_int(1, 3)) + ".png";
            auto& image = item.add_item<engine::image>("cloud_" + std::to_string(n + 1), item, dirs_def::gym + picture);
            // Starts are spread out: the fifth cloud stands at -100 + 4 * 120 = 380, give or take
            // 50.
            image.x = sky_left + float(n) * apart + float(engine::random_int(-50, 50));
            reset(clouds_.emplace_back(cloud{image}));
        }
        engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { drift(); });
    }

private:
    struct cloud {
        engine::image& picture;
        float speed = 0;                   // points a step
    };

    void reset(cloud& c) {
        const int top = int(engine::screen::play_area().y_min);
        c.picture.y = float(engine::random_int(top, 20));
        // From 1/30 to 5/30 of a point a step; the sign comes from the common direction.
        c.speed = float(direction_ * engine::random_int(1, 5)) / 30;
        c.picture.x_scale = float(utils::random_sign() * engine::random_int(80, 110)) / 100;
        c.picture.y_scale = float(engine::random_int(80, 110)) / 100;
    }

    void drift() {
        for (cloud& c : clouds_) {
            c.picture.x += c.speed;
            if (c.picture.x >= sky_left && c.picture.x <= sky_right) continue;
            // The limits themselves count as inside, so a cloud set exactly on one is not wrapped
            // again before it moves.
            c.picture.x = c.picture.x < sky_left ? sky_right : sky_left;
            reset(c);
        }
    }

    const int direction_ = utils::random_sign();
    std::vector<cloud> clouds_;
};

}  // namespace

void add_clouds_functions(room_item& clouds) { clouds.own<sky>(clouds); }

}  // namespace gym
