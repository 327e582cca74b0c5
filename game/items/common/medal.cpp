#include "game/items/common/medal.hpp"

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "game/frame/sounds.hpp"
#include "game/ui/lib_easings.hpp"

hung_medal::hung_medal(int score) {
    auto put = [this](const char* file, float width, float height, float left, float top) -> auto& {
        auto& picture = add<engine::image>("images/ui/medal/" + std::string(file), width, height);
        picture.x = left, picture.y = top;
        return picture;
    };
    auto& plate = put("medal_score.png", 56.4f, 23.2f, 16.4f, -2);
    plate.corners.x1 = plate.corners.x2 = 4;
    put("medal.png", 35.2f, 40.8f, 0, 0);
    put("medal_star.png", 12, 12, -1.6f, -6);
    auto& points = add<engine::text>(
        std::to_string(score), engine::text_style{.font = "riffic-bold", .size = score >= 1000 ? 9.2f : 12.0f});
    points.x = 27.6f, points.y = -4;
}

void hung_medal::drop(double delay) {
    visible = false;
    create_timer("drop", delay, [this] {
        visible = true;
        set_scale(3);
        create_transition("drop", *this, {.x_scale = 1, .y_scale = 1, .time = 400,
                                          .shape = lib_easings::myOutBounceSandwich,
                                          .on_complete = [] { sounds::play_sound("geometry_finish_badge"); }});
    });
}
