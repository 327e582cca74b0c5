#include "game/minigames/common/winning_screen.hpp"

#include "engine/stage.hpp"

winning_screen::winning_screen(std::function<void()> leave, double delay) {
    const auto screen = engine::screen::play_area();
    const auto centre = screen.centre();
    auto& darkness = add_item<engine::rectangle>("darkness", *this, screen.width(), screen.height());
    darkness.x = centre.x, darkness.y = centre.y;
    darkness.tint = {0, 0, 0, 0.25f};
    darkness.alpha = 0;
    darkness.hit_testable = true;
    darkness.touch = [this, leave = std::move(leave)](const engine::touch_event& e) {
        if (over && e.phase == engine::touch_phase::began) over = false, leave();
        return true;
    };
    create_transition("darkness", darkness, {.alpha = 1, .time = 400, .delay = delay,
                                             .shape = engine::easings::out_sine});
    auto& hero = add_item<winner>("character", *this);
    hero.x = centre.x + 100, hero.y = centre.y + hero.height() / 3;
    hero.set_scale(0.0001f);
    create_transition("character", hero, {.x_scale = 1, .y_scale = 1, .time = 300, .shape = engine::easings::out_back});
}
