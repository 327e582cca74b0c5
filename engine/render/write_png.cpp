/*
 * Turns the bytes of a drawn texture into a PNG in memory, then hands the finished file to
 * replace_file, so an encoding error leaves the disk untouched.
 */
#include "engine/render/write_png.hpp"

#include <png.h>

#include <cstring>

#include "engine/file_writer.hpp"

namespace engine {

// `pixels` begins with width and height as two 32-bit integers, so it must hold at least eight
// bytes; four bytes a pixel follow.
std::string write_png(const std::filesystem::path& file, std::string_view pixels) {
    std::int32_t size[2];
    std::memcpy(size, pixels.data(), sizeof size);
    std::vector<std::uint8_t> parts(pixels.begin() + sizeof size, pixels.end());
    for (std::size_t i = 0; i < parts.size(); i += 4) {  // a PNG's colours aren't multiplied by their alpha
        const int alpha = parts[i + 3];
        // Alpha 0 can't divide and 255 changes nothing, so both are skipped. A 64 at alpha 128
        // becomes (64 * 255 + 64) / 128 = 128.
        for (std::size_t c = i; c < i + 3 && alpha % 255 != 0; ++c)
            parts[c] = std::uint8_t(std::min(255, (parts[c] * 255 + alpha / 2) / alpha));
    }
    png_image image = {.version = PNG_IMAGE_VERSION, .width = png_uint_32(size[0]), .height = png_uint_32(size[1]),
                       .format = PNG_FORMAT_RGBA, .flags = PNG_IMAGE_FLAG_FAST};
    std::string png(PNG_IMAGE_PNG_SIZE_MAX(image), '\0');
    // Goes in as the room there is and comes back as the length written.
    png_alloc_size_t bytes = png.size();
    if (!png_image_write_to_memory(&image, png.data(), &bytes, 0, parts.data(), 0, nullptr))
        return file.string() + ": " + image.message;
    return replace_file(file, std::string_view(png).substr(0, bytes));
}

}  // namespace engine
