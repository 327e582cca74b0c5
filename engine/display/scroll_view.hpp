// A clipped window on a larger group, moved by a finger: it follows, flicks, slows down and bounces at its ends.
// It can be locked, set to a place in a given time, and take over a touch that began elsewhere.
#pragma once

#include <functional>

#include "engine/display/display_object.hpp"
#include "engine/transitions.hpp"

namespace engine {

struct scroll_view_params {
    float width = 0, height = 0;
    bool horizontal = false, vertical = true;
    float top = 0, bottom = 0, left = 0, right = 0;   // padding before and after the content
    float friction = 0.972f;                          // speed kept from step to step after a flick
    bool bounces = true;
};

class scroll_view : public group {
public:
    explicit scroll_view(scroll_view_params params);

    // Its coordinates begin at the window's upper left corner, its x and y say how far it is scrolled.
    group& content() { return *content_; }
    float content_width = 0, content_height = 0;      // 0: measured
    bool locked = false;                              // takes touches all the same
    callback<void()> on_scroll;                       // each step in which it moved, whatever moved it
    callback<void()> on_settled;                      // it has come to rest after such a step

    void scroll_to(point place, double ms = 400, std::function<void()> done = {});  // of the content
    void take_touch(const touch_event& running);      // as if the finger had begun here
    bool catches(const touch_event& e);               // a finger that comes down while it glides takes hold of it
    bool dragging() const { return dragging_; }
    bool moving() const { return !resting_; }

    bool hit(point own) const override { return bounds().contains(own); }
    const char* kind() const override { return "scroll_view"; }

private:
    struct range { float low, high; };
    range limits(bool across) const;                  // of the content's place
    bool on_touch(const touch_event& e);
    void drag(float& place, float by, range within) const;
    void glide(float& place, float& speed, range within) const;
    void step();

    scroll_view_params params_;
    group* content_;
    point finger_, speed_, last_;                     // points a step; where the content was in the last step
    bool dragging_ = false, resting_ = true;
    transition moving_;
};

}  // namespace engine
