// The coin shop: cards that give coins, on a strip that slides sideways below an awning. While there are none, its purse
// is asleep there.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/display/game_object.hpp"

class coin_shop_game : public game_object {
public:
    coin_shop_game();

    void enable(bool flag);                // off: neither fingers nor the back key do anything here
    void press_close_button();

    const char* kind() const override { return "coin_shop_game"; }

private:
    void add_frame();
    void add_strip();
    void add_cards(const engine::json& packs);
    void show_strip();
    void sound_of_sliding();

    engine::ref<engine::scroll_view> strip_;
    float sounded_at_ = 0;                 // where the strip was when it was last heard
};
