// The overlay with the coin shop: it comes down over any scene, whose album or shop stands still meanwhile, and leaves
// everything as it was. What else must know of it hears the global event "scene_shop_event" {phase: "opened" |
// "will_close"}.
#pragma once

#include <optional>

#include "game/collections/coin_shop/coin_shop_game.hpp"
#include "game/frame/game_scene.hpp"

class coin_shop_scene : public game_scene {
public:
    void create(const engine::json& params) override;
    void show(engine::scene_phase phase) override;
    void hide(engine::scene_phase phase) override;
    void destroy() override;
    bool onBackButtonPressed() override;

    static void define();

private:
    engine::ref<coin_shop_game> shop_;
    std::optional<double> shown_time_;     // ms since launch
    bool had_interface_ = false;           // small games do without it
};
