// Groups drawn into a texture of their own: a snapshot is drawn again on request, a canvas gathers what is painted on it.
// Both clip at their edge and keep premultiplied alpha, so soft strokes have no dark rims.
#pragma once

#include <memory>
#include <string>

#include "engine/display/picture.hpp"

namespace engine {

class drawn_texture;

// Shows its group as one picture, with tint, corners and effect of a picture.
class snapshot : public picture {
public:
    snapshot(float width, float height);
    ~snapshot() override;
    group& content() { return *content_; }  // coordinates from the snapshot's centre
    void invalidate() { valid_ = false; }   // its group is drawn again, over nothing, before it is next seen
    void draw(painter& to) override;
    void each_part(const std::function<void(display_object&)>& visit) const override { visit(*content_); }
    const char* kind() const override { return "snapshot"; }

protected:
    drawn_texture& texture();
    void paint_once(display_object& object);

    std::unique_ptr<drawn_texture> texture_;
    bool keeps_texture_ = false;            // else it gets a new one when the screen's resolution changes

private:
    std::unique_ptr<group> content_;
    bool valid_ = false;
};

// Paint and drop: what `paint` is given is drawn into the texture once and leaves the display.
class canvas : public snapshot {
public:
    canvas(float width, float height);
    void paint(display_object& stroke);
    void clear();
    const char* kind() const override { return "canvas"; }
};

// Draws an object with its children, as large as its bounds, to a PNG at the screen's resolution.
// Answers false when the file can't be written.
bool save_png(display_object& object, const std::string& file);

}  // namespace engine
