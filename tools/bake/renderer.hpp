// Draws an SVG text with librsvg, whole or a layer at a time.
// Errors are thrown with librsvg's message.
#pragma once

#include <memory>
#include <string>

#include "tools/bake/bitmap.hpp"

struct _RsvgHandle;

namespace bake {

struct rectangle {
    double x = 0, y = 0, width = 0, height = 0;
};

class renderer {
public:
    renderer(const std::string& svg, double width, double height, double scale);  // points, pixels a point

    void show(int layer);                 // only the group with the id "layer-N"; the others have the class "layer"
    rectangle extent() const;             // of what is visible now, in points from the upper left corner
    bitmap draw(pixel_box area) const;

private:
    struct release { void operator()(_RsvgHandle* handle) const; };
    std::unique_ptr<_RsvgHandle, release> handle_;
    double width_, height_, scale_;
};

}  // namespace bake
