// The scene of a screen with tabs. It makes its root anew for every visit.
#pragma once

#include "game/frame/game_scene.hpp"
#include "game/popups/tabs/tabbed_game.hpp"

class tabbed_scene : public game_scene {
public:
    using maker = std::function<tabbed_game&(engine::group& in, const engine::json& params)>;
    explicit tabbed_scene(maker make) : make_(std::move(make)) {}

    void create(const engine::json& params) override;
    void show(engine::scene_phase phase) override;
    void hide(engine::scene_phase phase) override;
    void destroy() override;
    bool onBackButtonPressed() override;

private:
    maker make_;
    engine::ref<tabbed_game> root_;
};
