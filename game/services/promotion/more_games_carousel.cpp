#include "game/services/promotion/more_games_carousel.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils.hpp"

using engine::touch_phase;

namespace {

constexpr float space = 10, reach = 500;              // from the middle to where an icon has shrunk to nothing
constexpr float foot = 0.72f;                         // the part of an icon's height that lies above the row's line

void fit_size(engine::display_object& icon) { icon.set_scale(std::max(0.01f, 1 - std::abs(icon.x) / reach)); }

}  // namespace

more_games_carousel::more_games_carousel(more_games_list& list) : more_games_view("more_games_carousel", list) {
    auto& row = add_layer("middle");
    row.y = (foot - 0.5f) * icon_size.y;
    add_cross([this] { close(); });
    fade_in();
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { fling(); });
    list_.ask_for_version();
    load_games(row, {0, -25});
}

void more_games_carousel::show_games() {
    for (const more_game& game : list_.games()) add_icon(game);
    if (icons_.empty()) show_that_there_are_none(*layers["middle"], {});
    else place(0, 0);
}

void more_games_carousel::add_icon(const more_game& game) {
    auto& icon = add_picture(game, *layers["middle"]);
    icon.name = game.app_name;
    icon.anchor_y = foot;
    icon.touch = [this, index = icons_.size(), game](const engine::touch_event& e) { return touch_icon(index, game, e); };
    icons_.emplace_back(icon);
}

bool more_games_carousel::touch_icon(std::size_t index, const more_game& game, const engine::touch_event& e) {
    auto& icon = *icons_[index];
    if (!enabled || !is_held(e)) return true;
    if (e.phase == touch_phase::began) {
        speed_ = 0;
        grip_ = e.x - icon.x;
        start_time_ = engine::clock::game_ms();
    } else if (e.phase == touch_phase::moved) {
        place(index, e.x - grip_);
        stop_at_ends();
    } else {
        const float way = e.x - e.x_start;
        if (std::abs(way) >= 10 || !is_over(e)) {
            leader_ = index;
            speed_ = way / float(std::max(engine::step_ms, engine::clock::game_ms() - start_time_));
        } else if (e.phase == touch_phase::ended) {
            answer_tap(game);
        }
    }
    return true;
}

void more_games_carousel::answer_tap(const more_game& game) {
    sounds::buttonSound();
    utils::logEvent("crosspromo", "crosspromo icon touched", "App name: " + game.app_name);
    open_store(game);
}

void more_games_carousel::fling() {
    constexpr float slowest = 0.01f, way_back = 0.2f;
    if (speed_ == 0) return;
    const float way = 30 * speed_;
    speed_ *= 0.9f;
    if (std::abs(speed_) < slowest) speed_ = 0;
    place(leader_, icons_[leader_]->x + way);
    if (const int back = stop_at_ends()) speed_ = way_back * float(back);
}

void more_games_carousel::place(std::size_t index, float x) {
    leader_ = index;
    icons_[index]->x = x;
    fit_size(*icons_[index]);
    const auto put_beside = [](engine::picture& icon, const engine::picture& neighbour, float side) {
        icon.x = neighbour.x + side * icon_size.x;    // its size there decides how far away it really stands
        fit_size(icon);
        icon.x = neighbour.x + side * (icon_size.x / 2 * (neighbour.x_scale + icon.x_scale) + space);
    };
    for (std::size_t i = index + 1; i < icons_.size(); ++i) put_beside(*icons_[i], *icons_[i - 1], 1);
    for (std::size_t i = index; i-- > 0;) put_beside(*icons_[i], *icons_[i + 1], -1);
}

int more_games_carousel::stop_at_ends() {
    if (icons_.front()->x > 0) return place(0, 0), -1;
    if (icons_.back()->x < 0) return place(icons_.size() - 1, 0), 1;
    return 0;
}
