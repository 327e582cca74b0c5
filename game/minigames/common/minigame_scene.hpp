// The scene of a small game: makes its root anew for every visit, logs the visit, and is gone once it is hidden.
#pragma once

#include "game/frame/game_scene.hpp"
#include "game/minigames/common/minigame.hpp"

class minigame_scene : public game_scene {
public:
    using maker = minigame& (*)(engine::group& in);
    explicit minigame_scene(maker make) : make_(make) {}

    void create(const engine::json& params) override;
    void show(engine::scene_phase phase) override;
    void hide(engine::scene_phase phase) override;
    void destroy() override;
    bool onBackButtonPressed() override;
    bool hides_ui() const override { return root_->hides_ui(); }
    void onApplicationEvent(std::string_view kind) override;

private:
    maker make_;
    engine::ref<minigame> root_;
    std::optional<double> shown_time_;    // ms of the game clock
};

namespace minigames {

template <class Game>
void define(std::string_view scene, scene_traits traits = {}) {
    traits.kind = scene_traits::minigame;
    game_scenes::define(scene, traits, [] {
        return std::make_unique<minigame_scene>([](engine::group& in) -> minigame& { return in.add<Game>(); });
    });
}

}  // namespace minigames
