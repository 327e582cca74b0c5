// A clipped window on a larger group, moved by a finger: it follows, flicks, slows down and bounces at its ends.
// It can be locked, and set to a place in a given time. A finger on a part of it scrolls it, too, or
// pulls that part out.
#pragma once

#include <functional>

#include "engine/recent_way.hpp"
#include "engine/transitions.hpp"

namespace engine {

struct scroll_view_params {
    float width = 0, height = 0;
    bool horizontal = false, vertical = true;
    float top = 0, bottom = 0, left = 0, right = 0;   // padding before and after the content
    float friction = 0.972f;                          // speed kept from step to step after a flick
    bool bounces = true;
    float steep = 0.364f;                             // across the view for each point along it: pulls a part out (20 degrees)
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
    bool dragging() const { return dragging_; }
    bool moving() const { return !resting_; }

    // What can be pulled out: across the view, or, after the finger has scrolled, by leaving it. `out` takes the finger
    // over, or declines.
    using pull = std::function<bool(const touch_event& running, bool has_scrolled)>;
    void let_out(display_object& part, pull out);
    std::function<bool(point finger)> has_left;       // also within the view
    bool is_pulled_out(const touch_event& e) const;
    // A part that holds a finger asks this at each event, before it takes the end for a tap: whether the finger scrolls
    // the view from now on, or has pulled the part out.
    bool takes_over(const touch_event& e);

    bool hit(point own) const override { return bounds().contains(own); }
    const char* kind() const override { return "scroll_view"; }

private:
    struct range { float low, high; };
    struct loose_part {
        ref<display_object> part;
        pull out;
    };
    bool on_touch(const touch_event& e);
    bool catch_finger(const touch_event& e, const display_object& part);
    point gone(const touch_event& e) const;           // by the finger: x along the view, y across it
    bool is_steep(point way) const;
    pull way_out(const display_object& touched) const;
    void stop();
    range limits(bool across) const;                  // of the content's place
    void drag(float& place, float by, range within) const;
    void glide(float& place, float& speed, range within) const;
    void step();

    scroll_view_params params_;
    group* content_;
    point finger_, speed_, last_;                     // points a step; where the content was in the last step
    recent_way way_;
    bool dragging_ = false, resting_ = true;
    transition moving_;
    std::vector<loose_part> loose_parts_;
    pull held_;                                       // of the part on which the finger began that scrolls
    bool has_scrolled_ = false;                       // that finger
};

}  // namespace engine
