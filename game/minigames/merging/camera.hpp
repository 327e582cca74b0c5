// Where the dish lies under the microscope, and how close one looks: it follows the finger softly and never leaves the
// view altogether.
#pragma once

#include "game/display/game_object.hpp"

namespace merging {

class camera {
public:
    explicit camera(game_object& dish);

    static constexpr engine::point middle{290, 160};  // of the view, on the screen: the panel covers its left edge
    engine::point seen_middle() const { return dish_.to_local(middle); }  // as the dish counts
    bool sees(engine::point on_dish) const;    // well, neither at the rim nor beyond
    float pull_to(float way) const { return way / look_->zoom; }  // so far a finger moves for that

    void step();
    void grab(engine::point finger);           // the dish goes with it …
    void drag(engine::point finger);
    engine::point reach(engine::point finger); // for a cell: its place on the dish, which moves on when that is far out
    void zoom_out(bool far);
    bool is_zooming() const { return is_zooming_; }

private:
    struct look {
        float zoom;
        float reach;                           // of the dish's middle from that of the view, points
        float edge;                            // of where cells are dragged to, in parts of the usual
    };
    static constexpr look near{0.75f, 380, 1}, far{0.5f, 190, 1.1f};

    engine::point place() const { return {dish_.x, dish_.y}; }
    engine::point held_in(engine::point place) const;
    void move_to(engine::point place) { target_ = held_in(place); }
    void take_over();

    game_object& dish_;
    const look* look_ = &near;
    engine::point target_ = middle, finger_, grabbed_;  // `grabbed_`: where the dish would be with the finger at 0
    bool is_zooming_ = false;
};

}  // namespace merging
