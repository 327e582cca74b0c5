/*
 * Gives small games their way out and lets them hand over a reward in parts. add_leave_button
 * keeps the button among the items under its name, where on_back_key and leave_at_once find it and
 * press it, so that they leave by the same button as a finger.
 */
#include "game/minigames/common/minigame.hpp"

#include "game/minigames/common/winning_screen.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/let_developers_hide.hpp"
#include "game/ui/lib_ui.hpp"

void minigame::on_back_key() {
    auto* last = item<winning_screen>("winning_screen");
    if (last && last->is_over()) return last->leave();
    // A button that is hidden or still fading is passed over, and if neither can be pressed the
    // key does nothing.
    for (const char* name : {"back_button", "home_button"}) {
        auto* button = item<round_button>(name);
        if (button && button->visible && button->alpha == 1) return button->press();
    }
}

round_button& minigame::add_leave_button(engine::group& layer, leave_button_params params) {
    const auto corner = edge_place{.left = 28, .top = 28}.point();
    auto& button = lib_ui::new_button({.icon = params.icon, .x = corner.x, .y = corner.y, .group = layer,
                                       .scene = params.room});
    if (params.leaving) button.params.callback = std::move(params.leaving);
    items[params.name] = button;
    if (params.name != "home_button") let_developers_hide(button);  // the art games have no other way out
    return button;
}

void minigame::leave_at_once() {
    // The game must have added its button under this name before.
    auto& button = *item<round_button>("back_button");
    button.params.no_bounce = true;
    button.press();
}

void minigame::hand_over_reward(const game_reward& reward, double fraction, double most) {
    constexpr double least = 0.01;
    // Even a fraction of 0 earns 0.01, and `most` must not be less than that. Fractions of 0.3 and
    // then 0.5 add 0.3 and then 0.2; a lower or equal one adds nothing.
    const double earned = std::clamp(fraction, least, most);
    if (earned > handed_over_) reward.add(earned - std::exchange(handed_over_, earned));
}
