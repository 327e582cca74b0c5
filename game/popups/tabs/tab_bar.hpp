// The tabs at the upper edge of a screen such as the album. One is chosen: it lies in front and can't be pressed again.
#pragma once

#include "game/display/game_object.hpp"
#include "game/frame/hook.hpp"
#include "game/popups/image_button.hpp"

class tab_bar : public game_object {
public:
    struct tab {
        std::string name, icon;
        float x = 0;                       // from the bar's middle
    };
    explicit tab_bar(const std::vector<tab>& tabs);

    hook<void(const std::string& tab)> on_press;
    void choose(const std::string& tab);   // shows it so, without a word to `on_press`
    void mark(const std::string& tab, bool flag, bool with_trans);  // something waits there for the player

    const char* kind() const override { return "tab_bar"; }
};
