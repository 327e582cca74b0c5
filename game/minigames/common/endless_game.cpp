#include "game/minigames/common/endless_game.hpp"

endless_game::endless_game(std::string stats_file)
    : stats_(game_stats::load(stats_file)), stats_file_(std::move(stats_file)) {}

running_score& endless_game::add_medal(engine::group& layer) {
    medal_ = add_item<running_score>("medal", layer, stats_);
    return *medal_;
}

void endless_game::add_score(int points) {
    medal_->add_score(points);
    if (!timers["save"].running()) create_timer("save", 2000, [this] { save_run(); });
}

void endless_game::save_run() {
    results().save(stats_file_);
    hand_over();
}

game_stats endless_game::results() const {
    game_stats now = stats_;
    now.last = reached();
    now.best = std::max(now.best, now.last);
    return now;
}

void endless_game::save_stats() {
    cancel_timer("save");
    stats_ = results();
    stats_.save(stats_file_);
    hand_over();
}

void endless_game::on_application_event(std::string_view kind) {
    if (kind == "suspend") save_run();
}
