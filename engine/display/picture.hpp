// Everything with a fill: images, rectangles, free quads, sprites. Size, anchor, tint, blend and effect live here.
// Pictures are asked for by resource path ("images/ui/buttons/home.png"); sizes in points come from the bake's manifest.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "engine/display/display_object.hpp"
#include "engine/display/effect.hpp"

namespace engine {

struct texture_region;  // a baked picture on its page; engine/render/textures.hpp

// Offsets of the four corners from where the plain rectangle has them; drawn without a visible diagonal.
struct corners {
    float x1 = 0, y1 = 0;  // top left
    float x2 = 0, y2 = 0;  // bottom left
    float x3 = 0, y3 = 0;  // bottom right
    float x4 = 0, y4 = 0;  // top right
    bool operator==(const corners&) const = default;
};

struct gradient {
    colour from, to;
    float rotation = 0;  // 0: downwards

    colour at(point place) const;  // 0 to 1 across what is filled
};

// How a picture lies on what it fills: a scale of 0.5 shows it twice, a negative one mirrored, x and y in pictures show
// what is further right and down. It repeats itself where it ends.
struct tiling {
    float x_scale = 1, y_scale = 1, x = 0, y = 0, rotation = 0;
};

class picture : public display_object {
public:
    picture(float width, float height) : w(width), h(height) {}

    float w, h;                           // size in points before scaling
    float anchor_x = 0.5f, anchor_y = 0.5f;
    colour tint;                          // multiplies the fill
    blend_mode blend = blend_mode::normal;
    engine::effect effect;
    engine::corners corners;
    std::optional<gradient> gradient_fill;
    std::optional<tiling> tiled;

    void move_anchor(float new_x, float new_y);  // without moving the picture
    void set_picture(std::string_view path);     // keeps the size; empty: a plain colour
    const std::string& path() const { return path_; }

    box bounds() const override;
    bool hit(point own) const override;
    void draw(painter& to) override;
    const char* kind() const override { return "picture"; }

protected:
    const texture_region* region_ = nullptr;     // what is drawn; a sprite sets its frame
    void draw_filled(painter& to, const texture_region* region, const engine::effect& filter) const;

private:
    std::array<point, 4> corner_places() const;
    void draw_shaped(painter& to, const texture_region* region, const engine::effect& filter) const;
    std::string path_;
};

// A picture of the resources. Without a size it takes the one it was drawn with.
class image : public picture {
public:
    explicit image(std::string_view path, float width = 0, float height = 0);
    const char* kind() const override { return "image"; }
};

// A rectangle in one colour, white at first.
class rectangle : public picture {
public:
    using picture::picture;
    const char* kind() const override { return "rectangle"; }
};

}  // namespace engine
