// A room as a scene of the game: it builds its room behind the loading screen, opens it where the player comes from,
// and tells the analytics how long he stays. Every layout in data/rooms has one, named "scene_<room>".
#pragma once

#include "game/frame/game_scene.hpp"
#include "game/rooms/loading_queue.hpp"
#include "game/rooms/room_wrapper.hpp"

class room_scene : public game_scene {
public:
    explicit room_scene(const std::string& room_name) : layout_(room_layout::of(room_name)) {}

    room_wrapper* wrapper() const;
    std::function<void()> first_run_intro;     // runs once, when the room is first shown

    void create(const engine::json& params) override;
    void show(engine::scene_phase phase) override;
    void hide(engine::scene_phase phase) override;
    void destroy() override;
    bool onBackButtonPressed() override;
    void show_debug_scaling();                 // or takes its buttons away, as the constant says

private:
    void restart_game();
    void create_room();
    void add_interface();
    void set_wrapper_pos();
    void show_popup_if_needed();
    void toggle_decoration();

    room_layout layout_;
    loading_queue loading_;
    double shown_time_ = 0;
};

namespace rooms {

room_scene* current();         // the room on screen; null: another scene is

}  // namespace rooms
