// A strip with the stars that a game's players have given it, and how many they are.
#pragma once

#include "engine/events.hpp"
#include "game/display/game_object.hpp"
#include "game/frame/record.hpp"

struct rating_params {
    std::optional<double> rating_value, users_value;  // absent: not shown
    float item_width = 205, stars_min_x = 7, stars_max_x = 74, stars_scale = 0.695f;
    float text_min_x = 81, text_offset_x = 14, text_offset_y = 3, font_size = 15;
    engine::json font_color;

    RECORD_FIELDS(item_width, stars_min_x, stars_max_x, stars_scale, text_min_x, text_offset_x, text_offset_y,
                  font_size, font_color);  // what a layout may say
};

class rating_widget : public game_object {
public:
    explicit rating_widget(rating_params params);
    const char* kind() const override { return "rating_widget"; }

private:
    void add_stars();
    void add_users();
    const rating_params params_;
    const float left_;
};

std::optional<engine::colour> colour_of(const engine::json& parts);  // [red, green, blue, opacity] from 0 to 1
