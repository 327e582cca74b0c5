// A resource folder of a few small pictures, one pixel a point, and the means to look at what is drawn from them.
// Including this file makes it the folder of the whole test program.
#pragma once

#include <gtest/gtest.h>
#include <lz4.h>
#include <unistd.h>

#include <array>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <functional>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "tests/paths.hpp"
#include "engine/files.hpp"
#include "engine/render/painter.hpp"
#include "engine/render/window.hpp"
#include "engine/text/font.hpp"

using rgba = std::array<float, 4>;  // premultiplied, 0 to 1

struct pixels {
    int width, height;
    std::vector<std::uint32_t> values;

    rgba at(int x, int y) const {
        const std::uint32_t value = values[std::size_t(y) * width + x];
        return {(value & 255) / 255.f, (value >> 8 & 255) / 255.f, (value >> 16 & 255) / 255.f, (value >> 24) / 255.f};
    }
    void set(int x, int y, const rgba& to) {
        std::uint32_t value = 0;
        for (int i = 0; i < 4; ++i) value |= std::uint32_t(std::lround(to[i] * 255)) << 8 * i;
        values[std::size_t(y) * width + x] = value;
    }
    // As the graphics card reads a texture: 0 to 1 across it, mixed from the four nearest pixels.
    rgba mixed(float u, float v) const {
        const float x = u * width - 0.5f, y = v * height - 0.5f, left = std::floor(x), top = std::floor(y);
        rgba sum = {};
        for (int i = 0; i < 4; ++i) {
            const float part = (i % 2 ? x - left : 1 - x + left) * (i / 2 ? y - top : 1 - y + top);
            const int column = int(left) + i % 2, row = int(top) + i / 2;
            const rgba one = at(std::clamp(column, 0, width - 1), std::clamp(row, 0, height - 1));
            for (int c = 0; c < 4; ++c) sum[c] += part * one[c];
        }
        return sum;
    }
};

inline pixels make_pixels(int width, int height, const std::function<rgba(float u, float v)>& colour) {
    pixels made = {width, height, std::vector<std::uint32_t>(std::size_t(width) * height)};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) made.set(x, y, colour((x + 0.5f) / width, (y + 0.5f) / height));
    return made;
}

namespace test_pictures {

// Colours that differ everywhere, opaque in the middle and fading towards a transparent edge.
inline const pixels colours = make_pixels(64, 48, [](float u, float v) -> rgba {
    const float away = std::hypot(u - 0.5f, v - 0.5f), a = std::clamp((0.48f - away) * 6, 0.f, 1.f);
    return {a * u, a * (0.5f + 0.5f * std::sin(v * 9)), a * (1 - u) * v, a};
});
inline const pixels white = make_pixels(16, 16, [](float, float) -> rgba { return {1, 1, 1, 1}; });
inline const pixels red = make_pixels(16, 16, [](float, float) -> rgba { return {1, 0, 0, 1}; });
inline const pixels left_half = make_pixels(16, 16, [](float u, float) {
    return u < 0.5f ? rgba{1, 1, 1, 1} : rgba{0, 0, 0, 1};
});
inline const pixels ring = make_pixels(64, 64, [](float u, float v) -> rgba {
    const float away = std::hypot(u - 0.5f, v - 0.5f) * 64, shown = away > 10 && away < 20;
    return {0, 0, shown, shown};
});
// Four walls look like this one; two fill a page.
inline const pixels wall = make_pixels(2000, 900, [](float, float) -> rgba { return {0, 1, 0, 1}; });

class folder : public testing::Environment {
public:
    void SetUp() override {
        std::filesystem::create_directories(path_ / "data");
        std::filesystem::create_directory_symlink(paths::resources + "/fonts", path_ / "fonts");
        std::filesystem::copy_file(paths::sources + "/data/fonts.json", path_ / "data/fonts.json");
        write();
        engine::files::use(engine::files::folder::resources, path_);
        engine::window::open({.window = false, .width = 480, .height = 320});
        for (const char* name : {"colours.png", "white.png", "red.png", "left_half.png", "ring.png"})
            engine::on_page(*engine::find_picture(name));  // read before a test can change the folder
        engine::find_font("");
    }
    void TearDown() override { std::filesystem::remove_all(path_); }

private:
    void write() const {
        nlohmann::json table;
        std::ofstream file(path_ / "packed", std::ios::binary);
        for (const auto& [name, picture] : {std::pair<const char*, const pixels&>{"colours.png", colours},
                                            {"white.png", white}, {"red.png", red}, {"left_half.png", left_half},
                                            {"ring.png", ring}, {"wall.png", wall}}) {
            const int bytes = picture.width * picture.height * 4;
            std::string block(LZ4_compressBound(bytes), 0);
            block.resize(LZ4_compress_default(reinterpret_cast<const char*>(picture.values.data()), block.data(), bytes,
                                              int(block.size())));
            table[name] = {{"file", 0}, {"at", int(file.tellp())}, {"bytes", block.size()}, {"w", picture.width},
                           {"h", picture.height}, {"width", picture.width}, {"height", picture.height}};
            file << block;
        }
        for (const char* name : {"wall_1.png", "wall_2.png", "wall_3.png", "wall_4.png"}) table[name] = table["wall.png"];
        const nlohmann::json manifest = {{"scale", 1}, {"files", {"packed"}}, {"pictures", table}};
        std::ofstream(path_ / "pictures.json") << manifest;
    }
    const std::filesystem::path path_ =
        std::filesystem::temp_directory_path() / ("test_pictures." + std::to_string(getpid()));
};
inline testing::Environment* const environment = testing::AddGlobalTestEnvironment(new folder);

}  // namespace test_pictures

// Draws an object whose origin lies in the middle of a picture of that size.
inline pixels drawn(engine::display_object& object, int width, int height, float scale = 1) {
    engine::drawn_texture on(width, height);
    engine::painter(on.as_surface(), {scale, 0, 0, scale, width / 2.f, height / 2.f}).draw(object);
    return {width, height, on.read_back(0, 0, width, height)};
}

// How many pixels differ by more than `by` from what `expected` answers for their place, 0 to 1.
inline int differing(const pixels& seen, const std::function<rgba(float u, float v)>& expected, float by = 0.02f) {
    int count = 0;
    for (int y = 0; y < seen.height; ++y) {
        for (int x = 0; x < seen.width; ++x) {
            const rgba a = seen.at(x, y), b = expected((x + 0.5f) / seen.width, (y + 0.5f) / seen.height);
            bool differs = false;
            for (int i = 0; i < 4; ++i) differs |= std::abs(a[i] - std::clamp(b[i], 0.f, 1.f)) > by;
            count += differs;
        }
    }
    return count;
}
