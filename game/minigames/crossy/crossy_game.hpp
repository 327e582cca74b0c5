// The road crossing, opened from the hall: the rules around the field and its hero, from the first hop to the last
// heart.
#pragma once

#include "game/minigames/common/endless_game.hpp"
#include "game/minigames/common/hearts.hpp"
#include "game/minigames/crossy/run_state.hpp"

namespace crossy {
class pickup;
class player;
class world;
}  // namespace crossy

class crossy_game : public endless_game {
public:
    crossy_game();

    crossy::run_state run;
    engine::ref<crossy::world> world;
    engine::ref<crossy::player> player;

    std::string play_time_key() const override;
    const char* kind() const override { return "crossy_game"; }

private:
    void add_player();
    void show_way();
    void add_interface();

    void score_row();
    void score_pickup(const crossy::pickup& found);
    void show_record(const char* text, const char* sound);

    void continue_playing();
    void end();

    int reached() const override { return run.top_row - 1; }
    void hand_over() override;
    void finish();

    engine::ref<hearts> hearts_;
};
