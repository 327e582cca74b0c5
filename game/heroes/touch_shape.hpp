// An invisible place on a hero that takes touches: a hat, glasses, an instrument. Its outline is asked for when a
// finger comes, so that it follows him without any work from frame to frame.
#pragma once

#include <functional>
#include <vector>

#include "engine/display/display_object.hpp"

class touch_shape : public engine::display_object {
public:
    using outline = std::function<std::vector<engine::point>()>;  // in the parent's coordinates; empty: not there now
    explicit touch_shape(outline now) : outline_(std::move(now)) {}

    engine::box bounds() const override;
    bool hit(engine::point own) const override { return engine::holds(outline_(), own); }
    void draw(engine::painter&) override {}
    const char* kind() const override { return "touch_shape"; }

private:
    outline outline_;
};
