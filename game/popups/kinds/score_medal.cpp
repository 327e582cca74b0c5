/*
 * Draws a plate, a medal with a star and the score into one group at 0.6 of their full size, then
 * gives the group a common outline and shadow.
 */
#include "game/popups/kinds/score_medal.hpp"

#include "engine/display/text.hpp"
#include "game/frame/dirs_def.hpp"

score_medal::score_medal(int score) {
    constexpr float scale = 0.6f, apart = 70;  // the plate's middle from the medal's
    auto& picture = add_group("picture");
    auto add = [&](const char* file, engine::point place, float width, float height) {
        auto& piece = picture.add<engine::image>(dirs_def::medal + file, width * scale, height * scale);
        piece.x = place.x * scale, piece.y = place.y * scale;
    };
    add("medal_score_noshadow.png", {apart / 2 + 10, 0}, 141, 58);
    add("medal_noshadow.png", {-apart / 2 - 10, 0}, 88, 102);
    add("medal_star.png", {-apart / 2 - 10, -15}, 30, 30);
    // From 1000 on the digits start smaller, at 15 instead of 18 after scaling, and fit then holds
    // them to a width of 36.
    const float size = score < 1000 ? 30 : 25;
    auto& number = picture.add<engine::text>(std::to_string(score), engine::text_style{.size = size * scale});
    number.x = (apart / 2 + 25) * scale;
    number.fit(60 * scale);
    add_shadow_shader("picture", "groups", {.outline_size = 3, .shadow_size = 3, .width_offset = 50});
}
