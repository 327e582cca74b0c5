// Opens the scene before it anew, since a scene can't take its own place.
// Its params are those of the scene that it reopens.
#pragma once

#include "game/frame/game_scene.hpp"

class scene_restart : public game_scene {
public:
    void create(const engine::json& params) override;
    void show(engine::scene_phase phase) override;
    void hide(engine::scene_phase phase) override;

private:
    std::string scene_;
    engine::json params_;
};
