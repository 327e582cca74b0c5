#include "game/popups/tabs/page_turner.hpp"

#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/popups/image_button.hpp"
#include "game/popups/lib_popups.hpp"

namespace {
constexpr float between_dots = 25;  // points
std::string dot_name(int page) { return "page_marker_" + std::to_string(page); }
std::string mark_name(int page) { return "page_mark_" + std::to_string(page); }

// The page turns meanwhile, so that each of several quick taps counts.
void acknowledge(game_object& button) {
    sounds::buttonSound();
    lib_popups::bounce(button);
}
}  // namespace

page_turner::page_turner(page_turner_params params) : params_(params) {
    for (int direction : {-1, 1}) add_arrow(direction);
    for (int number = 1; number <= params_.pages; ++number) add_dot(number);
    show(1);
}

void page_turner::add_arrow(int direction) {
    const auto side = float(direction);
    auto& arrow = add_item<image_button>(direction < 0 ? "button_prev" : "button_next", *this, image_button_params{
        .defaultFile = {dirs_def::buttons + "button_unactive.png"},
        .overFile = {dirs_def::buttons + "button_active.png"},
        .width = 53, .height = 53,
        .default_icon = {{.image = "images/minis/achievements/left_right.png", .scale_x = side, .scale_y = 1},
                         {.image = dirs_def::buttons + "button_top_shine.png", .width = 53, .height = 53}},
        .x = side * params_.arrows_x});
    arrow.params.onRelease = [this, &arrow, direction](const engine::touch_event&) {
        acknowledge(arrow);
        turn(direction);
    };
}

void page_turner::add_dot(int number) {
    auto& dot = add_item<image_button>(dot_name(number), *this, image_button_params{
        .defaultFile = {"images/album/album_button_small.png"},
        .overFile = {"images/album/album_button_small_active.png"},
        .width = 15, .height = 16, .is_toggle = true,
        .x = (float(number) - float(params_.pages + 1) / 2) * between_dots, .y = params_.dots_y});
    dot.params.onRelease = [this, &dot, number](const engine::touch_event&) {
        if (number == page) return show(page);
        acknowledge(dot);
        turn_to(number, number > page ? 1 : -1);
    };
}

int page_turner::beside(int direction) const {
    return (page - 1 + direction + params_.pages) % params_.pages + 1;
}

void page_turner::turn_to(int number, int direction) {
    show(number);
    on_turn(direction);
}

void page_turner::show(int number) {
    page = number;
    for (int dot = 1; dot <= params_.pages; ++dot)
        item<image_button>(dot_name(dot))->set_toggle_state(dot == number);
}

void page_turner::mark(int number, page_mark mark) {
    destroy_item(mark_name(number));
    if (mark == page_mark::none) return;
    const auto& dot = *item(dot_name(number));
    const bool waits = mark == page_mark::waits;
    const std::string picture = waits ? dirs_def::buttons + "exclamation_mark.png" : "images/ui/small_tick.png";
    auto& made = add_item<engine::image>(mark_name(number), *this, picture, waits ? 8.f : 13.5f, waits ? 12.5f : 11.25f);
    made.x = dot.x + (waits ? 5 : 3), made.y = dot.y + (waits ? 3 : 4);
}
