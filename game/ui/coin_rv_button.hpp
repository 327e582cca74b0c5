// Coins for a video: it shows itself only while one is ready, and pays when that was watched to its end. The coins fly
// from it into the counter.
#pragma once

#include "game/ui/round_button.hpp"

class coin_rv_button : public round_button {
public:
    explicit coin_rv_button(button_params params);

    hook<void(int remaining)> collect_coin;
    void show_video();                       // or says that there is none after all
    void coins_arrived();                    // the last one has: it may show itself again
    const char* kind() const override { return "coin_rv_button"; }

private:
    void pay_reward();
    void check_ready();
    void animate(bool flag);
    void twinkle();

    bool cant_show_ = false;
    int last_shine_id_ = 0;
};
