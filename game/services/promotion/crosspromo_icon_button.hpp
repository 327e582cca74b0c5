// An icon in the heads-up display that changes from one promoted game to the next; a tap opens the pager at that game. The
// remote configuration shows and hides it.
#pragma once

#include "game/services/promotion/configured_button.hpp"
#include "game/services/promotion/crosspromo_list.hpp"

class crosspromo_icon_button : public configured_button {
public:
    // `shown`: the icon that the button before this one showed last; kept up to date.
    crosspromo_icon_button(const crosspromo_list& list, std::size_t& shown, std::function<void(const std::string& sku)> open);

    void show_games(bool with_bounce);   // of the list, which has just come or changed
    void change_in(double ms);
    void stop_changing() { cancel_timer("auto_icon_change"); }
    const char* kind() const override { return "crosspromo_icon_button"; }

private:
    static bool is_wanted();
    void change_crosspromo_icon();
    void follow_configuration();

    const crosspromo_list& list_;
    std::size_t& icon_id_;               // from 1; 0: none yet
    std::function<void(const std::string&)> open_;
};
