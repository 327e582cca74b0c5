// The player's coins, in the corner of the screen. The fractions that play earns fill the basket beside the number, and
// each whole coin flies over into it. A touch opens the shop.
#pragma once

#include "engine/display/text.hpp"
#include "game/ui/coin_basket.hpp"

class coin_counter : public game_object {
public:
    coin_counter();

    void show_earned(int coins);             // and the progress of the next one

    // A coin flies in; so many of the same payment are still to come. One from a video starts at `video_button`.
    void collect_coin(int remaining, bool from_video = false);
    engine::ref<engine::display_object> video_button;
    hook<void()> video_coins_arrived;

    const char* kind() const override { return "coin_counter"; }

private:
    void build_frame();
    void show_coins(int value);
    void fix_pos(std::size_t old_length, int value);
    void shake_coins();
    void show_wallet(engine::point place);
    void fly(engine::sprite& coin, int remaining, bool from_video);
    void land(engine::sprite& coin, int remaining);
    bool shake_basket(const engine::touch_event& e);
    bool open_shop(const engine::touch_event& e);

    engine::ref<engine::text> text_;
    engine::ref<coin_basket> basket_;
    int coins_flown_ = 0;
};
