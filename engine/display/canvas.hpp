// Groups drawn into a texture of their own: a snapshot is drawn again on request, a canvas gathers what is painted on it.
// Both clip at their edge and keep premultiplied alpha, so soft strokes have no dark rims.
#pragma once

#include <string>

#include "engine/display/picture.hpp"

namespace engine {

// Shows its group as one picture, with tint, corners and effect of a picture. Redrawn after `invalidate` and on resume.
class snapshot : public picture {
public:
    snapshot(float width, float height);
    ~snapshot() override;
    group& content() { return *content_; }     // coordinates from the snapshot's centre
    void invalidate() { valid_ = false; }
    void draw(painter& to) override;
    const char* kind() const override { return "snapshot"; }

protected:
    std::unique_ptr<group> content_;
    bool valid_ = false;
    struct target;
    std::unique_ptr<target> target_;
};

// Paint and drop: what `paint` is given is drawn into the texture once and leaves the display.
class canvas : public snapshot {
public:
    using snapshot::snapshot;
    void paint(display_object& stroke);
    void clear();
    const char* kind() const override { return "canvas"; }
};

// Draws an object with its children to a PNG at device resolution; answers false when the file can't be written.
bool save_png(display_object& object, const std::string& file);

}  // namespace engine
