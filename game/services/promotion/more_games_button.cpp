#include "game/services/promotion/more_games_button.hpp"

#include "game/frame/dirs_def.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/services/promotion/press.hpp"

namespace {

constexpr dirs_def::folder button_folder{"images/cross_v3/"};

struct look {
    const char* picture;
    engine::point size;
    float mark_size;
    engine::point mark_place;
};
constexpr look looks[] = {{"more_tavrin_games.png", {88, 83}, 25, {35, -12}},
                          {"more_tavrin_mini.png", {55, 33}, 15, {21, -13}},
                          {"more_tavrin_micro.png", {34, 34}, 15, {11, -11}}};

}  // namespace

more_games_button::more_games_button(size size, more_games_list& list, std::function<void()> open) : size_(size), list_(list) {
    const look& as = looks[int(size)];
    auto& face = add_item<engine::image>("button", *this, button_folder + as.picture, as.size.x, as.size.y);
    answer_presses(face, {.enabled = enabled, .action = std::move(open),
                          .bounce = {.times = {100, 90, 80, 70, 60},
                                     .scales_x = {1.1f, 0.91f, 1.08f, 0.93f, 1}, .scales_y = {0.9f, 1.09f, 0.92f, 1.07f, 1}},
                          .bounced = this});
    engine::events::listen(*this, "remote_config_event", [this](const engine::event&) { follow_configuration(); });
    engine::events::listen(*this, "new_crosspromo_apps",
                           [this](const engine::event& e) { mark(e.fields.value("status", false)); });
    visible = tavrin_settings.more_tavrin_games;      // the configuration may come before the button, or after it
    if (visible) list_.look_for_new_ones();
}

void more_games_button::follow_configuration() {
    if (tavrin_settings.more_tavrin_games == visible) return;
    if (visible) return shrink_away();
    pop_in();
    list_.look_for_new_ones();
}

void more_games_button::mark(bool flag) {
    if (!flag) return destroy_item("exclamation");
    if (item("exclamation")) return;
    const look& as = looks[int(size_)];
    auto& made = add_item<engine::image>("exclamation", *this, button_folder + "new_mini.png", as.mark_size, as.mark_size);
    made.x = as.mark_place.x, made.y = as.mark_place.y;
}
