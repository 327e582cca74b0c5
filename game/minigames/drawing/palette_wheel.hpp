// The paints, on a wheel that reaches beyond the screen: the finger turns it and picks one.
#pragma once

#include <vector>

#include "game/display/game_object.hpp"
#include "game/minigames/common/choice.hpp"
#include "game/minigames/drawing/paint.hpp"

namespace drawing {

class palette_wheel : public game_object {   // its origin is its middle
public:
    palette_wheel();

    engine::callback<void(const paint&)> chosen;
    static paint first();                    // what is chosen at the beginning

    const char* kind() const override { return "palette_wheel"; }

private:
    void add_ring(const char* name, float distance, float angle);  // of its first swatch
    void add_swatch(int color, float distance, float angle);
    void turn(float degrees);
    void show_turned();
    bool touch_swatch(int color, const engine::touch_event& e);
    void drag(const engine::touch_event& e);
    void glide(float degrees, double time, std::function<void()> then = {});

    engine::ref<engine::group> wheel_;
    std::vector<engine::ref<engine::group>> swatches_;  // by colour
    choice choice_;
    bool busy_ = true;                       // until it has turned in
    bool is_turned_ = false;                 // by this touch
    float finger_ = 0, last_ = 0;            // degrees: where the finger is, how far it went last
    float heard_at_ = 0;                     // how far the wheel was turned at the last sound
    engine::play_id sound_;
};

}  // namespace drawing
