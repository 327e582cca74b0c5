// Draws an SVG text with librsvg, as often as asked, each time under another style sheet.
// Errors are thrown with librsvg's message.
#pragma once

#include <memory>
#include <string>

#include "tools/bake/bitmap.hpp"

struct _RsvgHandle;

namespace bake {

class renderer {
public:
    renderer(const std::string& svg, double width, double height, double scale);  // points, pixels a point

    void style(const std::string& css);
    pixel_box extent() const;             // of what is visible now
    bitmap draw(pixel_box area) const;

private:
    struct release { void operator()(_RsvgHandle* handle) const; };
    std::unique_ptr<_RsvgHandle, release> handle_;
    double width_, height_, scale_;
};

}  // namespace bake
