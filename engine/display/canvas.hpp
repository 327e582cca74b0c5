// Groups drawn into a texture of their own: a snapshot is drawn again on request, a canvas gathers what is painted.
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
    void wipe();
    void paint_once(display_object& object);

    bool keeps_texture_ = false;            // else it gets a new one when the screen's resolution changes

private:
    friend class snapshot_view;
    drawn_texture& texture();
    drawn_texture& texture_now();           // with what it has to show
    drawn_texture& filtered(drawn_texture& from);

    std::unique_ptr<group> content_;
    std::unique_ptr<drawn_texture> texture_, filtered_;
    engine::effect filtered_by_;
    bool valid_ = false, filtered_valid_ = false;
};

// Shows once more what a snapshot shows, without the snapshot's own effect. The snapshot needn't be visible itself.
class snapshot_view : public picture {
public:
    snapshot_view(snapshot& of, float width, float height) : picture(width, height), of_(of) {}
    void draw(painter& to) override;
    const char* kind() const override { return "snapshot_view"; }

private:
    ref<snapshot> of_;
};

// Paint and drop: what `paint` is given is drawn into the texture once and leaves the display.
// Many strokes of one moment are painted quickest as one group.
class canvas : public snapshot {
public:
    canvas(float width, float height);
    void paint(display_object& stroke);
    void clear();
    const char* kind() const override { return "canvas"; }
};

}  // namespace engine
