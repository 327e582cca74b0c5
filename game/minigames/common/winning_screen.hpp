// The last screen of a game: what has been solved fades away, and the hero celebrates on a stage, beside what was won.
// A tap leads on, which a hand shows; who taps sooner has his prize at once, but sees it for a moment first.
#pragma once

#include "game/minigames/common/winner.hpp"

struct winning_params {
    std::vector<engine::ref<engine::display_object>> solved;  // makes room
    std::function<void()> leave;
    double delay = 0;                        // ms until it grows dark
};

class winning_screen : public game_object {
public:
    explicit winning_screen(winning_params params);

    engine::group& prize_place() const { return *layer("prize"); }  // its origin is where the prize stands
    void wait_for_tap();                     // the game is over, and the hero turns his eyes to the prize
    bool is_over() const { return over_; }
    void leave();                            // as by a tap
    const char* kind() const override { return "winning_screen"; }

private:
    void add_darkness(double delay);
    void add_stage();
    void tapped();
    void prize_seen();

    std::function<void()> leave_;
    bool over_ = false, is_seen_ = false, was_tapped_ = false;
};
