// Sand that keeps what a finger writes into it, until a rake smooths it.
#pragma once

#include "engine/display/canvas.hpp"
#include "game/display/game_object.hpp"
#include "game/minigames/common/smooth_stroke.hpp"

namespace writing {

enum class tool { finger, rake };

class sand : public game_object {                // its origin is its middle
public:
    sand();

    void put_down(engine::point at) { way_.put_down(at); }   // here a stroke begins
    void draw_line(engine::point to, tool with);             // on from where it was
    void lift(engine::point from);                           // the finger
    void smooth();                                           // all of it
    bool contains(engine::point at) const;
    bool is_touched(engine::point from, engine::point to) const;  // by a stroke between them
    const char* kind() const override { return "sand"; }

private:
    void groove(engine::group& on, engine::point at, float direction) const;
    void rake(engine::group& on, engine::point at) const;

    engine::ref<engine::canvas> canvas_;
    smooth_stroke way_;
    engine::gradient depth_;
};

}  // namespace writing
