// The scene of a screen with tabs. It makes its root anew for every visit.
#pragma once

#include "game/frame/game_scene.hpp"
#include "game/popups/tabs/tabbed_game.hpp"

class tabbed_scene : public game_scene {
public:
    using maker = tabbed_game& (*)(engine::group& in, const engine::json& params);
    explicit tabbed_scene(maker make) : make_(make) {}

    template <class Game>
    static void define(std::string_view scene, scene_traits traits = {}) {
        game_scenes::define(scene, traits, [] { return std::make_unique<tabbed_scene>(make<Game>); });
    }

    void create(const engine::json& params) override;
    void show(engine::scene_phase phase) override;
    void hide(engine::scene_phase phase) override;
    void destroy() override;
    bool onBackButtonPressed() override;

private:
    template <class Game>
    static tabbed_game& make(engine::group& in, const engine::json& params) {
        if constexpr (std::constructible_from<Game, const engine::json&>) return in.add<Game>(params);
        else return in.add<Game>();
    }

    maker make_;
    engine::ref<tabbed_game> root_;
};
