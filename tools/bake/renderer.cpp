/*
 * Reads an SVG text into a librsvg handle, then measures or draws it through cairo. Width and
 * height are in points, and only draw applies the scale. A call of show stays in force for later
 * calls of extent and draw, so a layer must be shown before it is measured or drawn.
 */
#include "tools/bake/renderer.hpp"

#include <librsvg/rsvg.h>

#include <stdexcept>

namespace bake {

namespace {

// Receives librsvg's error and throws it at the end of the call's full expression.
struct checked {
    GError* error = nullptr;
    operator GError**() { return &error; }
    // A destructor may throw only when it says so; otherwise the program would end here. The
    // message is copied first, as it is freed with the error.
    ~checked() noexcept(false) {
        if (!error) return;
        std::string message = error->message;
        g_error_free(error);
        throw std::runtime_error(message);
    }
};

const guint8* bytes(const std::string& text) { return reinterpret_cast<const guint8*>(text.data()); }

}  // namespace

void renderer::release::operator()(_RsvgHandle* handle) const { g_object_unref(handle); }

renderer::renderer(const std::string& svg, double width, double height, double scale)
    : width_(width), height_(height), scale_(scale) {
    handle_.reset(rsvg_handle_new_from_data(bytes(svg), svg.size(), checked()));
}

void renderer::show(int layer) {
    // A selector by id outranks one by class, so the one layer stays visible although it has the
    // class, too.
    const std::string css = ".layer{display:none}#layer-" + std::to_string(layer) + "{display:inline}";
    rsvg_handle_set_stylesheet(handle_.get(), bytes(css), css.size(), checked());
}

rectangle renderer::extent() const {
    const RsvgRectangle viewport{0, 0, width_, height_};  // librsvg measures at this size, whatever it is asked for
    RsvgRectangle ink;
    // On failure `checked` throws at the end of this statement, before the unset ink is read.
    rsvg_handle_get_geometry_for_layer(handle_.get(), nullptr, &viewport, &ink, nullptr, checked());
    return {ink.x, ink.y, ink.width, ink.height};
}

bitmap renderer::draw(pixel_box area) const {
    const RsvgRectangle viewport{0, 0, width_ * scale_, height_ * scale_};
    bitmap result(area.width(), area.height());
    // The surface draws straight into the bitmap's memory, with rows of width * 4 bytes and no
    // gaps.
    std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(result.pixels.data()), CAIRO_FORMAT_ARGB32,
                                            result.width, result.height, result.width * 4),
        cairo_surface_destroy);
    std::unique_ptr<cairo_t, decltype(&cairo_destroy)> canvas(cairo_create(surface.get()), cairo_destroy);
    // Moves the area's upper left corner to the bitmap's: with left = 20, pixel 20 of the drawing
    // lands in column 0.
    cairo_translate(canvas.get(), -area.left, -area.top);
    rsvg_handle_render_document(handle_.get(), canvas.get(), &viewport, checked());
    cairo_surface_flush(surface.get());
    // 0x80402010 becomes 0x80102040: alpha and green stay, red and blue change places.
    for (auto& pixel : result.pixels)  // BGRA to RGBA
        pixel = (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
    return result;
}

}  // namespace bake
