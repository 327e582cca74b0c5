// A card of the coin shop: coins for watching a video. It is grey while there is none to watch.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"
#include "game/frame/dirs_def.hpp"

class coin_shop_game;
class image_button;

namespace coin_shop {
inline constexpr dirs_def::folder pictures{"images/shop/"};
}

class shop_pack : public game_object {
public:
    shop_pack(coin_shop_game& shop, const engine::json& row);  // of "data/coin_shop.json"

    const char* kind() const override { return "shop_pack"; }

private:
    void add_words(const std::string& text);
    void show_reward(int coins);
    void set_spent(bool flag);
    bool on_touch(const engine::touch_event& e);
    void press(game_object& touched);
    void pay();

    coin_shop_game& shop_;
    engine::ref<image_button> button_;
    bool is_button_held_ = false;
    const int full_reward_;                // coins
    int reward_ = 0;                       // that the next video pays
    bool is_spent_ = false;
};
