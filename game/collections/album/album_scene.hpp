// The scene of the sticker album, made anew for every visit. Its parameter `tab` says what is open first:
// "packets", "album" or "fish".
#pragma once

#include "game/frame/game_scene.hpp"

class album_game;

class album_scene : public game_scene {
public:
    void create(const engine::json& params) override;
    void show(engine::scene_phase phase) override;
    void hide(engine::scene_phase phase) override;
    void destroy() override;
    bool onBackButtonPressed() override;

private:
    engine::ref<album_game> album_;
    double shown_time_ = 0;              // ms of the game clock
    bool is_leaving_ = false;
};
