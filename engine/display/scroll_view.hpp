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

    group& content() { return *content_; }            // its x and y say how far it is scrolled
    float content_width = 0, content_height = 0;      // 0: measured
    bool locked = false;
    std::function<void()> on_scroll;                  // each step in which it moved
    std::function<void()> on_settled;

    void scroll_to(point place, double ms = 400, std::function<void()> done = {});
    void take_touch(const touch_event& running);      // as if the finger had begun here
    bool dragging() const { return dragging_; }

    box bounds() const override;
    const char* kind() const override { return "scroll_view"; }

private:
    bool on_touch(const touch_event& e);
    void step();
    float limit(float place, float size, float content, float before, float after) const;

    scroll_view_params params_;
    group* content_;
    point speed_, last_;
    double last_time_ = 0;
    bool dragging_ = false;
    transition moving_;
};

}  // namespace engine
