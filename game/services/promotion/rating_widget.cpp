#include "game/services/promotion/rating_widget.hpp"

#include <cmath>

#include "engine/display/text.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/popups/lib_popups.hpp"

namespace {

constexpr dirs_def::folder widget_folder{"images/lib_ads/lib_ads_tavrin/"};
constexpr engine::colour grey{191 / 255.f, 191 / 255.f, 191 / 255.f};

}  // namespace

rating_widget::rating_widget(rating_params params) : params_(std::move(params)), left_(-params_.item_width / 2) {
    if (params_.rating_value) add_stars();
    if (params_.users_value) add_users();
}

void rating_widget::add_stars() {
    constexpr int stars = 5, tenths = 10;
    const int rating = int(std::clamp(std::floor(*params_.rating_value * tenths + 0.5), 0., double(stars * tenths)));
    const float size = 20 * params_.stars_scale, width = 16 * params_.stars_scale;  // without the margin around a star
    const float gap = std::max(0.f, (params_.stars_max_x - params_.stars_min_x - stars * width) / (stars - 1));
    for (int i = 0; i < stars; ++i)
        items["star_" + std::to_string(i + 1)] =
            add_image({.sprite_data = widget_folder + "star_rate.json", .image = widget_folder + "star_rate.png", .width = size, .height = size,
                       .frame = 1 + std::clamp(rating - i * tenths, 0, tenths), .no_autoplay = true,
                       .x = left_ + params_.stars_min_x + width / 2 + float(i) * (width + gap), .y = -width / 2}, *this);
}

void rating_widget::add_users() {
    auto& person = add_item<engine::image>("person", *this, widget_folder + "person_icon.png", 11.f, 11.f);
    person.anchor_x = 0, person.anchor_y = 1;
    person.x = left_ + params_.text_min_x;
    const std::string count = lib_popups::comma_value(std::to_string(std::llround(*params_.users_value)));
    const engine::text_style style{.size = params_.font_size, .tint = colour_of(params_.font_color).value_or(grey)};
    auto& text = add_item<engine::text>("users", *this, count, style);
    text.anchor_x = 0, text.anchor_y = 1;
    text.x = person.x + params_.text_offset_x, text.y = params_.text_offset_y;
}

std::optional<engine::colour> colour_of(const engine::json& parts) {
    engine::colour made;
    float* const to[] = {&made.r, &made.g, &made.b, &made.a};
    if (!parts.is_array() || parts.size() < 3 || parts.size() > 4) return {};
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (!parts[i].is_number()) return {};
        *to[i] = std::clamp(parts[i].get<float>(), 0.f, 1.f);
    }
    return made;
}
