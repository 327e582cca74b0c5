#include "engine/render/textures.hpp"

#include <lz4.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <set>
#include <string>

#include "engine/display/display_object.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/render/atlas.hpp"
#include "engine/render/texture.hpp"

namespace engine {

namespace {

struct stored_picture : texture_region {
    std::string name, file;    // in which it lies among others, as one LZ4 block of premultiplied RGBA
    std::size_t at = 0, bytes = 0;
    int columns = 0, rows = 0; // pixels
};

std::map<std::string, stored_picture, std::less<>> read_manifest() {
    std::map<std::string, stored_picture, std::less<>> pictures;
    const json& data = files::data("pictures.json");
    if (!data.is_object()) return pictures;
    for (const auto& [path, entry] : data.at("pictures").items()) {
        auto& picture = pictures[path];
        picture.name = path;
        picture.width = entry.at("width"), picture.height = entry.at("height");
        picture.file = data.at("files").at(entry.at("file").get<std::size_t>());
        picture.at = entry.at("at"), picture.bytes = entry.at("bytes");
        picture.columns = entry.at("w"), picture.rows = entry.at("h");
    }
    return pictures;
}

std::map<std::string, stored_picture, std::less<>>& pictures() {
    static auto& all = *new auto(read_manifest());
    return all;
}

bitmap read(const stored_picture& picture) {
    bitmap made = {picture.columns, picture.rows, {}};
    made.pixels.resize(std::size_t(made.width) * made.height);
    const int expected = int(made.pixels.size() * sizeof(std::uint32_t));
    std::string packed(picture.bytes, 0);
    std::ifstream file(files::path(files::folder::resources, picture.file), std::ios::binary);
    file.seekg(std::streamoff(picture.at)).read(packed.data(), std::streamsize(packed.size()));
    if (!file || LZ4_decompress_safe(packed.data(), reinterpret_cast<char*>(made.pixels.data()), int(packed.size()),
                                     expected) != expected)
        report_error("The picture \"" + picture.name + "\" can't be read from " + picture.file);
    return made;
}

// More than half of the pixels along its edge are opaque.
bool has_solid_edge(const bitmap& picture) {
    int solid = 0;
    const auto look_at = [&](int x, int y) {
        solid += (picture.pixels[std::size_t(y) * picture.width + x] >> 24) == 255;
    };
    for (int x = 0; x < picture.width; ++x) look_at(x, 0), look_at(x, picture.height - 1);
    for (int y = 0; y < picture.height; ++y) look_at(0, y), look_at(picture.width - 1, y);
    return solid > picture.width + picture.height;
}

// What `find_picture` gave out is one of ours, and never const.
stored_picture& stored(const texture_region& picture) {
    return static_cast<stored_picture&>(const_cast<texture_region&>(picture));
}

class tile : public texture {
public:
    explicit tile(bitmap picture) : texture(picture.width, picture.height), picture_(std::move(picture)) {}

private:
    void load() override {
        make(kind::repeating, picture_.pixels.data());
        picture_ = {};
    }
    bitmap picture_;
};

// How bright a mask's picture is, one sample a point.
struct brightness {
    int width, height;
    std::vector<std::uint8_t> samples;

    explicit brightness(const texture_region& region)
        : width(std::max(1, int(region.width))), height(std::max(1, int(region.height))) {
        const bitmap picture = read(stored(region));
        const auto place = [](int sample, int samples, int size) { return (2 * sample + 1) * size / (2 * samples); };
        for (int y = 0; y < height; ++y) {
            const auto* row = &picture.pixels[std::size_t(place(y, height, picture.height)) * picture.width];
            for (int x = 0; x < width; ++x) samples.push_back(row[place(x, width, picture.width)] & 255);
        }
    }
};

}  // namespace

const texture_region* find_picture(std::string_view path) {
    const auto& all = pictures();
    if (const auto found = all.find(path); found != all.end()) return &found->second;
    static std::set<std::string, std::less<>> reported;
    if (reported.emplace(path).second) report_error("There is no picture \"" + std::string(path) + "\"");
    return nullptr;
}

texture_region cut(const texture_region& picture, const box& frame) {
    return {.u0 = frame.x_min / picture.width, .v0 = frame.y_min / picture.height, .u1 = frame.x_max / picture.width,
            .v1 = frame.y_max / picture.height, .width = frame.width(), .height = frame.height(), .sheet = &picture};
}

texture_region on_page(const texture_region& picture) {
    if (picture.page) return picture;
    stored_picture& whole = stored(picture.sheet ? *picture.sheet : picture);
    if (!whole.page) {
        const bitmap pixels = read(whole);
        whole.solid_edge = has_solid_edge(pixels);
        put_on_page(whole, pixels);
    }
    if (!picture.sheet) return whole;
    texture_region frame = picture;
    const float across = whole.u1 - whole.u0, down = whole.v1 - whole.v0;
    frame.page = whole.page;
    frame.u0 = whole.u0 + picture.u0 * across, frame.u1 = whole.u0 + picture.u1 * across;
    frame.v0 = whole.v0 + picture.v0 * down, frame.v1 = whole.v0 + picture.v1 * down;
    return frame;
}

texture_region repeating(const texture_region& picture) {
    static auto& tiles = *new std::map<const texture_region*, tile>;
    auto found = tiles.find(&picture);
    if (found == tiles.end()) found = tiles.try_emplace(&picture, read(stored(picture))).first;
    return {.page = &found->second, .width = picture.width, .height = picture.height, .solid_edge = true,
            .repeats = true};
}

bool shows(const mask& worn, point own) {
    if (worn.picture.empty()) return true;
    static std::map<std::string, brightness, std::less<>> known;
    auto found = known.find(worn.picture);
    if (found == known.end()) {
        const auto* picture = find_picture(worn.picture);
        if (!picture) return false;
        found = known.try_emplace(worn.picture, *picture).first;
    }
    const auto& [width, height, samples] = found->second;
    const transform place = placed(worn.x, worn.y, worn.rotation, worn.x_scale, worn.y_scale);
    if (place.determinant() == 0) return false;
    const point on_mask = place.inverse()(own);
    const int x = int(std::floor(on_mask.x + width / 2.f)), y = int(std::floor(on_mask.y + height / 2.f));
    return x >= 0 && y >= 0 && x < width && y < height && samples[y * width + x] > 127;
}

}  // namespace engine
