// Writing in the classroom's sand: with a finger, after letters on cards, and without an end. A rake smooths it again.
#pragma once

#include "game/minigames/common/minigame.hpp"
#include "game/minigames/writing/sand.hpp"

namespace writing {
class rake;
}

class writing_game : public minigame {
public:
    writing_game();

    void on_application_event(std::string_view kind) override;
    std::string play_time_key() const override { return "class_mg_writting"; }
    const char* kind() const override { return "writing_game"; }

private:
    void add_desk();
    void add_alphabeth();
    void add_rake(engine::point place);
    void remind();

    bool on_touch(const engine::touch_event& e);
    void begin_stroke(engine::point at, writing::tool with);
    void draw_line(engine::point to, writing::tool with);
    void mark(engine::point to, writing::tool with);  // the sand
    void spray(engine::point at);                // a grain
    void earn();

    engine::ref<writing::sand> sand_;
    engine::ref<writing::rake> rake_;
    engine::point finger_;                       // on the sand, where the stroke has got to
    bool is_stroke_ = false;                     // more than a dot
    int pieces_ = 0;                             // that were drawn
    engine::play_id sound_;

    double accumulated_ = 0, weight_ = 1;        // the reward, and what the next part of it counts
    double stroke_earned_ = 0, last_earned_ = 0; // by this stroke; when, on the game clock
};
