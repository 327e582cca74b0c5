/*
 * Fills the strips between the play area and the edges of the display with bars that can be moved,
 * tinted or decorated. `load` must run first, as the others use the `stage` that it makes.
 */
#include "game/ui/lib_overlay.hpp"

#include "engine/stage.hpp"

namespace lib_overlay {

namespace {

void add_bar(const char* name, const engine::box& place) {
    auto& bar = stage->add_item<engine::rectangle>(name, *stage, place.width(), place.height());
    bar.x = place.centre().x, bar.y = place.centre().y;
    bar.tint = {0, 0, 0};
}

}  // namespace

void load() {
    stage = engine::create<game_object>();
    stage->name = "lib_overlay";
    const auto shown = engine::screen::visible_area(), played = engine::screen::play_area();
    // The height of the upper strip: 40 if the display starts at -40 and the play area at 0.
    overlay_diff_y = played.y_min - shown.y_min;
    // Bars exist only where there is a strip, so the functions below ask for each. The left side
    // decides for both.
    if (shown.x_min < played.x_min) {
        add_bar("left", {shown.x_min, shown.y_min, played.x_min, shown.y_max});
        add_bar("right", {played.x_max, shown.y_min, shown.x_max, shown.y_max});
    }
    if (shown.y_min < played.y_min) {
        add_bar("top", {shown.x_min, shown.y_min, shown.x_max, played.y_min});
        add_bar("bottom", {shown.x_min, played.y_max, shown.x_max, shown.y_max});
    }
}

void reposition(float offset) {
    const auto played = engine::screen::play_area();
    // A positive offset moves the bars outwards: with the play area at 0, an offset of 10 and a
    // height of 40, the bar covers -50 to -10.
    if (auto* top = stage->item("top")) top->y = played.y_min - offset - top->height() / 2;
    if (auto* bottom = stage->item("bottom")) bottom->y = played.y_max + offset + bottom->height() / 2;
}

void set_color(engine::colour color, const std::vector<std::string>& names) {
    for (auto& name : names)
        if (auto* bar = stage->item<engine::rectangle>(name)) bar->tint = color;
}

void set_image(image_def image, std::string_view position) {
    const auto played = engine::screen::play_area();
    // Other positions leave the image where its definition puts it.
    if (position == "top") image.x = played.centre().x, image.y = played.y_min;
    add_image(image, *stage);
}

}  // namespace lib_overlay
