// The basket beside the coin counter: it fills with the fraction of the next coin, and when that is whole it bursts and
// lets a coin fly. It also tells analytics how long a coin took to earn.
#pragma once

#include "game/ui/round_button.hpp"

class coin_basket : public round_button {
public:
    explicit coin_basket(button_params params);

    hook<void(int remaining)> collect_coin;  // a coin leaves; so many of the payment are still to come
    float button_width = 0;

    // `progress`: the fraction that is left after `coins` whole ones.
    void set_progress(float progress, bool instant = false, int coins = 0);
    const char* kind() const override { return "coin_basket"; }

private:
    void rise();
    void fill_up(int coins);
    void burst(int coins);
    void particles_follow(float target, double time, bool burst);
    void sparkle(float level);
    float level_y(float level) const;        // of the fill's surface
    void log_earn_time(int coins);

    engine::ref<engine::image> fill_;
    float progress_ = 0;
    std::optional<float> start_progress_;    // where the coin that is being earned began
    double last_coin_time_ = 0;              // ms since launch
    bool fill_up_ = false;
};
