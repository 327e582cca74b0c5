// A game that goes on until the player fails or leaves: he scores on a medal in the corner, and what he has reached
// outlives the game being killed, but for the last seconds.
#pragma once

#include "game/minigames/common/game_stats.hpp"
#include "game/minigames/common/minigame.hpp"
#include "game/minigames/common/running_score.hpp"

class endless_game : public minigame {
public:
    void on_application_event(std::string_view kind) override;

protected:
    explicit endless_game(std::string stats_file);
    running_score& add_medal(engine::group& layer);
    void add_score(int points);
    int score() const { return medal_->get_current_score(); }

    virtual int reached() const = 0;         // in this run, as the records count it
    virtual void hand_over() = 0;            // what it has earned
    void save_stats();                       // with this run: it is over

    game_stats stats_;
    engine::ref<running_score> medal_;

private:
    game_stats results() const;
    void save_run();
    std::string stats_file_;
};
