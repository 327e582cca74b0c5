#include "game/services/promotion/more_games_grid.hpp"

#include "engine/display/text.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/services/promotion/press.hpp"
#include "game/ui/bounced_press.hpp"

using engine::touch_phase;

namespace {

constexpr int columns = 6;
constexpr engine::point cell_space = {15, 10};
constexpr float bar_height = 53, window_top = 48;

}  // namespace

more_games_grid::more_games_grid(more_games_list& list) : more_games_view("more_games_grid", list) {
    const float available = utils::get_safe_width();
    width_ = (available - cell_space.x * columns - 20) / columns;
    height_ = width_ * icon_size.y / icon_size.x;
    scale_ = std::min(1.f, width_ / icon_size.x);
    first_ = {(width_ + cell_space.x) / 2 + 10 + (area.width() - available) / 2, (height_ + cell_space.y) / 2 + 60};

    add_scroll_view();
    add_bar();
    fade_in();
    load_games(games_->content(), {area.width() / 2, first_.y});
}

void more_games_grid::add_bar() {
    auto& front = add_layer("front");
    const float margin = utils::get_safe_offset();
    const float width = engine::screen::visible_area().width();
    auto& bar = add_item<engine::image>("top_bg", front, folder + "white_bg.png", width, bar_height);
    bar.anchor_y = 0, bar.y = area.y_min;

    auto& logo = add_item<engine::image>("top_img", front, folder + "tavrin.png", 70.f, 40.f);
    logo.anchor_x = logo.anchor_y = 0;
    logo.x = area.x_min + 16 + margin, logo.y = area.y_min;

    auto& cross = add_item<engine::image>("top_close", front, folder + "close_button.png", 38.f, 38.f);
    cross.x = area.x_max - margin - 10 - cross.w / 2, cross.y = area.y_min + bar_height / 2 - 3;
    answer_presses(cross, {.enabled = enabled, .action = [this] { close(); },
                           .bounce = {.times = {100, 93, 87, 80, 67},
                                      .scales_x = {1.1f, 0.91f, 1.08f, 0.93f, 1}, .scales_y = {0.9f, 1.09f, 0.92f, 1.07f, 1}}});
}

void more_games_grid::add_scroll_view() {
    const float height = area.height() - window_top;
    const engine::scroll_view_params window{.width = area.width(), .height = height, .bounces = false};
    games_ = &add_item<engine::scroll_view>("icons_menu", add_layer("middle"), window);
    games_->y = window_top / 2;
    const float left = (area.width() - utils::get_safe_width()) / 2;
    auto& console = add_item<engine::image>("console_icon", games_->content(), folder + "console_icon.png", 30.f, 28.f);
    console.x = 33 + left, console.y = 40;
    const engine::text_style violet{.font = "FredokaOne-Regular", .size = 13, .tint = {0.33f, 0.22f, 0.56f}};
    auto& heading = add_item<engine::text>("download_more", games_->content(), "More Tavrin games!", violet);
    heading.anchor_x = 0;
    heading.x = console.x + 20, heading.y = console.y;
}

void more_games_grid::show_games() {
    const auto count = list_.games().size();
    for (std::size_t i = 0; i < count; ++i) add_icon(i);
    if (count == 0) {
        for (const char* heading : {"console_icon", "download_more"}) destroy_item(heading);
        show_that_there_are_none(games_->content(), {area.width() / 2, (area.height() - window_top) / 2});
    }
    games_->content_height = games_->content().bounds().y_max + (count ? 35 : 0);
    list_.mark_as_seen();
}

void more_games_grid::add_icon(std::size_t index) {
    const more_game& game = list_.games()[index];
    const std::string number = std::to_string(index + 1);
    auto& cell = add_item<engine::group>("icon_" + number, games_->content());
    cell.name = game.app_name;
    cell.x = first_.x + float(index % columns) * (width_ + cell_space.x);
    cell.y = first_.y + float(index / columns) * (height_ + cell_space.y);
    cell.set_scale(scale_);
    list_.add_icon(game, cell, icon_size);

    const std::string badge_picture = folder + (game.is_new ? "new_big.png" : "download_button.png");
    auto& badge = add_item<engine::image>("icon_download_" + number, cell, badge_picture);
    badge.x = 0.45f * icon_size.x, badge.y = -0.45f * icon_size.y;
    cell.touch = [this, &cell, game](const engine::touch_event& e) { return touch_icon(cell, game, e); };
}

bool more_games_grid::touch_icon(engine::group& icon, const more_game& game, const engine::touch_event& e) {
    if (!enabled || !is_held(e) || games_->takes_over(e)) return true;
    if (e.phase == touch_phase::ended && !game_selected_) answer_tap(icon, game, was_there(e));
    return true;
}

void more_games_grid::answer_tap(engine::group& icon, const more_game& game, bool is_asked) {
    game_selected_ = true;
    sounds::buttonSound();
    const std::vector<float> scales = {0.9f * scale_, 1.05f * scale_, scale_};
    ui_effects::bounce(icon, {.times = {80, 100, 80}, .scales = scales});
    after_bounce(icon, 80 + 100 + 80, [this, game, is_asked](bool counts) {
        game_selected_ = false;
        if (!counts || !is_asked) return;
        utils::logEvent("crosspromo_v3", {{"app_name", game.app_name}});
        open_store(game);
    });
}
