/*
 * Counts the points of a run, shows them on a medal and carries a new record into the game's
 * stats. add_score does this in one go: it adds, redraws, bounces, and raises the stored score
 * once that is passed. The stats are held by reference, so they must outlive this object, and
 * writing them to their file is left to others. log_score stands apart and needs only a number.
 */
#include "game/minigames/common/running_score.hpp"

#include "engine/display/text.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/items/common/effects.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/ui_effects.hpp"

namespace {
constexpr float scale = 0.8f;
}

// Without an earlier record the flag starts as true: no stars fly in that run, and beats_record
// holds from its beginning.
running_score::running_score(game_stats& stats) : stats_(stats), highscore_particles_played_(stats.score == 0) {
    const auto place = edge_place{.right = 93, .top = 45}.point();
    x = place.x, y = place.y;
    const auto add = [this](const char* name, const char* file, engine::box at) {
        items[name] = add_image({.image = dirs_def::medal + file, .width = at.x_max * scale, .height = at.y_max * scale,
                                 .x = at.x_min * scale, .y = at.y_min * scale}, *this);
    };
    add("medal_score", "medal_score.png", {41, -5, 141, 58});
    item<engine::picture>("medal_score")->corners = {.x1 = 10 * scale, .x2 = 10 * scale};
    add("medal", "medal.png", {0, 0, 88, 102});
    add("star", "medal_star.png", {-4, -15, 30, 30});
    text_ = engine::group::add<engine::text>("0", engine::text_style{.font = "riffic-bold", .size = 30 * scale});
    text_->x = 69 * scale, text_->y = -10 * scale;
}

void running_score::show() {
    // From four digits on the text is set at 20 instead of 24.
    if (score_ >= 1000) text_->set_size(25 * scale);
    text_->set(std::to_string(score_));
    text_->fit(60 * scale);
}

void running_score::add_score(int points) {
    score_ += points;
    show();
    ui_effects::bounce(*this, {.times = {80, 100, 80}, .scales = {1.1f, 0.95f, 1}});
    // Reaching the record isn't beating it. With a record of 50, a score of 50 changes nothing, 51
    // is stored and brings the stars, and later points only raise the stored score.
    if (score_ <= stats_.score) return;
    stats_.score = score_;
    stats_.new_highscore = true;
    if (std::exchange(highscore_particles_played_, true)) return;
    play_effect("small_stars", to_content({text_->x, text_->y}));
}

void log_score(const std::string& game, int score, int finest) {
    const std::pair<int, int> steps[] = {{10000, 5000}, {5000, 1000}, {1000, 500}, {500, 100}, {100, 50}, {50, 10},
                                         {0, finest}};
    // The first row whose bound is reached gives the step. The last row begins at 0, so a negative
    // score would find none and must not be passed.
    const int step = std::ranges::find_if(steps, [score](const auto& row) { return score >= row.first; })->second;
    // Integer division rounds up to a full step: 1200 has a step of 500, and (1200 + 499) / 500 *
    // 500 is 1500. A score that is already a multiple stays as it is.
    const int rounded = (score + step - 1) / step * step;
    utils::logEvent("score_reached", {{game, {{"value", std::to_string(rounded)}, {"kind", "string"}}}});
}
