// Sets how thick the brush is, and shows that as a dot of its paint.
#pragma once

#include "game/display/game_object.hpp"
#include "game/minigames/drawing/brush.hpp"

namespace drawing {

class size_slider : public game_object {     // its origin is the middle of the track
public:
    explicit size_slider(drawing::brush& brush);
    void update_color();                     // to the brush's paint

    const char* kind() const override { return "size_slider"; }

private:
    bool touch_track(const engine::touch_event& e);
    void update_size(float x);               // from the middle

    drawing::brush& brush_;
    engine::play_id sound_;
    bool was_heard_ = false;                 // during this touch
};

}  // namespace drawing
