// The road crossing, opened from the hall: the rules around the field and its hero, from the first hop to the last
// heart.
#pragma once

#include "game/minigames/common/game_stats.hpp"
#include "game/minigames/common/minigame.hpp"
#include "game/minigames/crossy/run_state.hpp"

class running_score;
namespace crossy {
class hearts;
class pickup;
class player;
class world;
}  // namespace crossy

class crossy_game : public minigame {
public:
    crossy_game();

    crossy::run_state run;
    engine::ref<crossy::world> world;
    engine::ref<crossy::player> player;

    std::string play_time_key() const override;
    void on_back_key() override;
    void on_application_event(std::string_view kind) override;
    const char* kind() const override { return "crossy_game"; }

private:
    void add_player();
    void add_interface();

    void add_score(int points);
    void score_row();
    void score_pickup(const crossy::pickup& found);
    void show_record(const char* text, const char* sound);

    void game_over_with_delay();
    void game_over();
    void continue_playing(const char* kind);
    void end();

    game_stats results() const;              // with this run
    void save_stats();

    game_stats stats_;
    engine::ref<running_score> medal_;
    engine::ref<crossy::hearts> hearts_;
    bool back_button_blocked_ = false;
};
