/*
 * Builds a medal from three pictures and a number, and can let it fall into place. The scale goes
 * into each size and position, not into the group, whose own scale stays free for the fall.
 */
#include "game/items/common/medal.hpp"

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "game/frame/sounds.hpp"
#include "game/ui/lib_easings.hpp"

hung_medal::hung_medal(int score, float scale) {
    const auto put = [&](const char* file, float left, float top) -> auto& {
        auto& picture = add<engine::image>("images/ui/medal/" + std::string(file));
        picture.w *= scale, picture.h *= scale;
        picture.x = left * scale, picture.y = top * scale;
        return picture;
    };
    auto& plate = put("medal_score.png", 41, -5);
    plate.corners.x1 = plate.corners.x2 = 10 * scale;
    put("medal.png", 0, 0);
    put("medal_star.png", -4, -15);
    // From 1000 on the type is smaller: at scale 0.4 a 999 is set in 12 points, a 1000 in 9.2, and
    // fit gets 24 as its limit.
    auto& points = add<engine::text>(
        std::to_string(score),
        engine::text_style{.font = "riffic-bold", .size = (score >= 1000 ? 23.0f : 30.0f) * scale});
    points.x = 69 * scale, points.y = -10 * scale;
    points.fit(60 * scale);
}

void hung_medal::drop(double delay) {
    visible = false;
    create_timer("drop", delay, [this] {
        visible = true;
        // Three times its size, then down to 1, which is the full size whatever scale it was built
        // with.
        set_scale(3);
        create_transition("drop", *this, {.x_scale = 1, .y_scale = 1, .time = 400,
                                          .shape = lib_easings::myOutBounceSandwich,
                                          .on_complete = [] { sounds::play_sound("geometry_finish_badge"); }});
    });
}
