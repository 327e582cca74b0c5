// The paper that is painted on. The last few things that were done to it can be taken back; what is older has become
// one with the picture.
#pragma once

#include "engine/display/canvas.hpp"
#include "game/display/game_object.hpp"

namespace drawing {

class sheet : public game_object {           // its origin is its middle
public:
    static constexpr float size = 278;       // points, both ways

    sheet();
    void show(engine::display_object& picture);  // in place of all that is there

    void paint(const std::function<void(engine::group& on)>& stamp);  // one stroke, until it is finished
    void finish_stroke();
    bool is_painting() const { return bool(stroke_); }

    void stick(engine::display_object& sticker); // where it is seen
    void clear();
    void undo();
    bool can_undo() const { return !steps_->content().children().empty(); }

    const char* kind() const override { return "sheet"; }

private:
    void add_step(engine::display_object& step);
    void keep(std::size_t steps);            // that can be taken back

    engine::ref<engine::canvas> picture_, stroke_;
    engine::ref<engine::snapshot> steps_;    // strokes, stickers and white sheets, the oldest first
    bool is_cleared_ = false;                // by the last step
};

}  // namespace drawing
