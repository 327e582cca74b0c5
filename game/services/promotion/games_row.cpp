#include "game/services/promotion/games_row.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"

using engine::touch_phase;

namespace {
constexpr float space = 10, reach = 500;              // from the middle to where an icon has shrunk to nothing
}

games_row::games_row(const more_games_list& list, games_row_params params)
    : params_(std::move(params)), games_(list.games()) {
    for (const more_game& game : games_) {
        auto& icon = list.add_icon(game, *this, params_.icon_size);
        icon.name = game.app_name;
        icon.anchor_y = foot;
        icon.touch = [this, index = icons_.size()](const engine::touch_event& e) { return touch_icon(index, e); };
        icons_.emplace_back(icon);
    }
    if (icons_.empty()) return;
    place(0, params_.start_x);
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { fling(); });
}

void games_row::fit_size(engine::display_object& icon) const { icon.set_scale(std::max(0.01f, 1 - std::abs(icon.x) / reach)); }

bool games_row::touch_icon(std::size_t index, const engine::touch_event& e) {
    auto& icon = *icons_[index];
    if (!params_.enabled() || !is_held(e)) return true;
    if (e.phase == touch_phase::began) {
        speed_ = 0;
        grip_ = e.x - icon.x;
        start_time_ = engine::clock::game_ms();
    } else if (e.phase == touch_phase::moved) {
        place(index, e.x - grip_);
        stop_at_ends();
    } else {
        const float way = e.x - e.x_start;
        if (is_stroke(e) || !is_over(e)) {
            leader_ = index;
            speed_ = way / float(std::max(engine::step_ms, engine::clock::game_ms() - start_time_));
        } else if (e.phase == touch_phase::ended) {
            sounds::buttonSound();
            const more_game& game = games_[index];
            utils::logEvent("crosspromo", "crosspromo icon touched", "App name: " + game.app_name);
            params_.tapped(game, index);
        }
    }
    return true;
}

void games_row::fling() {
    constexpr float slowest = 0.01f, way_back = 0.2f;
    if (speed_ == 0) return;
    const float way = 30 * speed_;
    speed_ *= 0.9f;
    if (std::abs(speed_) < slowest) speed_ = 0;
    place(leader_, icons_[leader_]->x + way);
    if (const int back = stop_at_ends()) speed_ = way_back * float(back);
}

void games_row::place(std::size_t index, float x) {
    leader_ = index;
    icons_[index]->x = x;
    fit_size(*icons_[index]);
    const float width = params_.icon_size.x;
    const auto put_beside = [this, width](engine::picture& icon, const engine::picture& neighbour, float side) {
        icon.x = neighbour.x + side * width;  // its size there decides how far away it really stands
        fit_size(icon);
        icon.x = neighbour.x + side * (width / 2 * (neighbour.x_scale + icon.x_scale) + space);
    };
    for (std::size_t i = index + 1; i < icons_.size(); ++i) put_beside(*icons_[i], *icons_[i - 1], 1);
    for (std::size_t i = index; i-- > 0;) put_beside(*icons_[i], *icons_[i + 1], -1);
}

int games_row::stop_at_ends() {
    if (icons_.front()->x > 0) return place(0, 0), -1;
    if (icons_.back()->x < 0) return place(icons_.size() - 1, 0), 1;
    return 0;
}
