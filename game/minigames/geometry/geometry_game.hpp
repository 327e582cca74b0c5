// The classroom's geometry game: the player cuts a solid out of paper, and then runs with it through space. The
// classroom shows what he has made.
#pragma once

#include "game/minigames/common/minigame.hpp"
#include "game/minigames/geometry/results.hpp"

namespace geometry {
class brain_rush;
class cut_shape;
class cutting_step;
}  // namespace geometry

class geometry_game : public minigame {
public:
    geometry_game();

    std::string play_time_key() const override;
    void on_application_event(std::string_view kind) override;
    const char* kind() const override { return "geometry_game"; }

private:
    void add_buttons();
    void show_run(const geometry::cut_shape& made);
    void start_run();
    void end();

    geometry::results reached() const;           // with this run
    void save();
    void save_run();
    void save_soon();                            // so that little is lost when the game is killed

    const geometry::results results_ = geometry::results::load();  // before this visit
    engine::ref<geometry::cutting_step> desk_;
    engine::ref<geometry::brain_rush> run_;
    int solid_ = 0, color_ = 0;                  // that is made; 0: none yet
    bool is_running_ = false;
};
