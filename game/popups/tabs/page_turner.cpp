#include "game/popups/tabs/page_turner.hpp"

#include <cmath>

#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/popups/image_button.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/lib_swiper.hpp"

namespace {
constexpr float between_dots = 25, stroke = 40;  // points
std::string dot_name(int page) { return "page_marker_" + std::to_string(page); }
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
        press(arrow, [this, direction] { turn_to(page + direction, direction); });
    };
}

void page_turner::add_dot(int number) {
    auto& dot = add_item<image_button>(dot_name(number), *this, image_button_params{
        .defaultFile = {"images/album/album_button_small.png"},
        .overFile = {"images/album/album_button_small_active.png"},
        .width = 15, .height = 16, .is_toggle = true,
        .x = (float(number) - float(params_.pages + 1) / 2) * between_dots, .y = params_.dots_y});
    dot.params.onRelease = [this, &dot, number](const engine::touch_event&) {
        if (number == page || busy_) return show(page);
        press(dot, [this, number] { turn_to(number, number > page ? 1 : -1); });
    };
}

void page_turner::press(game_object& button, std::function<void()> then) {
    if (std::exchange(busy_, true)) return;
    sounds::buttonSound();
    lib_popups::bounce(button, [this, then = std::move(then)] {
        busy_ = false;
        then();
    });
}

void page_turner::hear_swipes(engine::group& below) {
    lib_swiper::new_detector({
        .x = 0, .y = 0, .group = below, .dont_test_halfs = true, .min_distance = stroke, .max_swipes = 1,
        .on_swipe = [this](const std::string& to) {
            if (busy_ || (to != "w" && to != "e")) return;
            const int direction = to == "w" ? 1 : -1;
            sounds::buttonSound();
            turn_to(page + direction, direction);
        },
        .touch_callback = [this](const engine::touch_event& e) {
            if (e.phase == engine::touch_phase::ended && std::hypot(e.x - e.x_start, e.y - e.y_start) < stroke) on_tap(e);
        }});
}

void page_turner::turn_to(int number, int direction) {
    show((number + params_.pages - 1) % params_.pages + 1);
    on_turn(direction);
}

void page_turner::show(int number) {
    page = number;
    for (int dot = 1; dot <= params_.pages; ++dot)
        item<image_button>(dot_name(dot))->set_toggle_state(dot == number);
}
