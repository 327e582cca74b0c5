/*
 * Turns drawn objects into pixels and pixels back into pictures. `print` draws an object into a
 * texture of its own size; saved_image takes either those bytes or a PNG file, builds its texture
 * once in the constructor, and stays empty if the content can't be read.
 */
#include "engine/display/saved_image.hpp"

#include <png.h>

#include <cmath>
#include <cstring>

#include "engine/render/bitmap_texture.hpp"
#include "engine/render/painter.hpp"
#include "engine/render/screen.hpp"

namespace engine {

namespace {

constexpr png_uint_32 largest = 4096;          // pixels a side; a texture takes no more

void premultiply(bitmap& picture) {
    for (std::uint32_t& pixel : picture.pixels) {
        auto* part = reinterpret_cast<std::uint8_t*>(&pixel);
        // Alpha is the fourth byte and stays as it is. Adding 127 rounds to the nearest: 200 at
        // alpha 128 gives 25727 / 255 = 100.
        for (int i = 0; i < 3; ++i) part[i] = std::uint8_t((part[i] * part[3] + 127) / 255);
    }
}

std::unique_ptr<texture> read_png(const std::string& content) {
    png_image image = {.version = PNG_IMAGE_VERSION};
    std::unique_ptr<texture> read;
    // The size is checked between reading the header and making the bitmap, so an oversized file
    // costs no memory for its pixels.
    if (png_image_begin_read_from_memory(&image, content.data(), content.size()) && image.width <= largest &&
        image.height <= largest) {
        image.format = PNG_FORMAT_RGBA;
        bitmap picture(int(image.width), int(image.height));
        if (png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr)) {
            premultiply(picture);
            read = std::make_unique<bitmap_texture>(std::move(picture));
        }
    }
    png_image_free(&image);
    return read;
}

std::unique_ptr<texture> read_print(const std::string& content) {
    std::int32_t size[2];
    if (content.size() < sizeof size) return nullptr;
    std::memcpy(size, content.data(), sizeof size);
    // A print is two 32-bit sizes followed by four bytes a pixel: 2 by 3 pixels make 8 + 24 = 32
    // bytes. The signs are tested before the sizes are multiplied as unsigned numbers.
    const bool fits = size[0] > 0 && size[1] > 0 && size[0] <= int(largest) && size[1] <= int(largest) &&
                      content.size() == sizeof size + std::size_t(size[0]) * std::size_t(size[1]) * 4;
    if (!fits) return nullptr;
    bitmap picture(size[0], size[1]);
    std::memcpy(picture.pixels.data(), content.data() + sizeof size, content.size() - sizeof size);
    return std::make_unique<bitmap_texture>(std::move(picture));
}

}  // namespace

// Whole pixels: a picture that is saved and shown again and again stays as sharp as it was.
std::string print(display_object& object) {
    const box all = object.bounds();
    const auto pixels = [](float points) {
        // The small allowance keeps rounding noise from adding a pixel: 100.004 stays 100, while
        // 100.3 becomes 101.
        return std::max(1, int(std::ceil(points * screen::pixels_per_point() - 0.01f)));
    };
    drawn_texture on(pixels(all.width()), pixels(all.height()));
    // Stretches the bounds over the rounded-up size, so no partly covered edge is left: 20.6
    // pixels are drawn across 21.
    const float across = float(on.width()) / all.width(), down = float(on.height()) / all.height();
    {
        // This painter's block ends before the pixels are fetched below.
        painter to(on.as_surface(), {across, 0, 0, down, -all.x_min * across, -all.y_min * down});
        object.draw(to);
    }
    return on.pixels();
}

// The two forms can't be confused: read as a width, the PNG signature is negative or far above the
// largest side allowed.
saved_image::saved_image(const std::string& content, float width, float height)
    : picture(width, height), texture_(content.starts_with("\x89PNG") ? read_png(content) : read_print(content)) {}
saved_image::~saved_image() = default;

void saved_image::draw(painter& to) {
    if (!texture_) return;
    const texture_region whole = {.page = texture_.get(), .width = w, .height = h};
    draw_filled(to, &whole, effect);
}

}  // namespace engine
