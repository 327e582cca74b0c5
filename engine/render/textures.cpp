#include "engine/render/textures.hpp"

#include <lz4.h>

#include <cstring>
#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/display/display_object.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/render/texture.hpp"

namespace engine {

namespace {

// Drawings after which a page that nobody draws is let go; sooner when the pages take much memory.
constexpr int patience = 1800, little_patience = 120;
constexpr std::size_t much_memory = 120'000'000;

// Where pages are unpacked. It is kept while a drawing reads one after the other, for new memory takes longer than reading.
std::vector<std::uint32_t>& workspace() {
    static std::vector<std::uint32_t> pixels;
    return pixels;
}

class page : public texture {
public:
    page(std::string file, int width, int height) : texture(width, height), file_(std::move(file)) {}

    std::vector<texture_region*> pictures;

private:
    std::string file_;

    void load() override {
        auto& pixels = workspace();
        pixels.resize(std::size_t(width()) * height());
        if (!read(pixels)) report_error("The texture page " + file_ + " can't be read");
        for (auto* picture : pictures) picture->solid_edge = has_solid_edge(*picture, pixels);
        make(kind::picture, pixels.data());
    }

    // Width and height as little-endian 32 bits, then premultiplied RGBA as one LZ4 block.
    bool read(std::vector<std::uint32_t>& pixels) const {
        const auto content = files::read(files::folder::resources, file_);
        std::uint32_t size[2];
        if (!content || content->size() < sizeof size) return false;
        std::memcpy(size, content->data(), sizeof size);
        const int expected = int(pixels.size() * sizeof(std::uint32_t));
        return int(size[0]) == width() && int(size[1]) == height() &&
               LZ4_decompress_safe(content->data() + sizeof size, reinterpret_cast<char*>(pixels.data()),
                                   int(content->size() - sizeof size), expected) == expected;
    }

    // More than a quarter of the pixels along its edge are opaque.
    bool has_solid_edge(const texture_region& picture, const std::vector<std::uint32_t>& pixels) const {
        const int left = int(picture.u0 * width() + 0.5f), right = int(picture.u1 * width() + 0.5f) - 1;
        const int top = int(picture.v0 * height() + 0.5f), bottom = int(picture.v1 * height() + 0.5f) - 1;
        int solid = 0;
        const auto look_at = [&](int x, int y) { solid += (pixels[std::size_t(y) * width() + x] >> 24) == 255; };
        for (int x = left; x <= right; ++x) look_at(x, top), look_at(x, bottom);
        for (int y = top; y <= bottom; ++y) look_at(left, y), look_at(right, y);
        return solid * 4 > 2 * (right - left + bottom - top);
    }
};

struct manifest {
    std::vector<std::unique_ptr<page>> pages;
    std::map<std::string, texture_region, std::less<>> pictures;

    manifest() {
        const json& data = files::data("pictures.json");
        if (!data.is_object()) return;
        for (const auto& entry : data.at("pages"))
            pages.push_back(std::make_unique<page>(entry.at("file"), entry.at("width"), entry.at("height")));
        for (const auto& [path, entry] : data.at("pictures").items()) {
            page& on = *pages.at(entry.at("page"));
            const float x = entry.at("x"), y = entry.at("y"), w = entry.at("w"), h = entry.at("h");
            auto& picture = pictures[path];
            picture = {&on, x / on.width(), y / on.height(), (x + w) / on.width(), (y + h) / on.height(),
                       entry.at("width"), entry.at("height")};
            on.pictures.push_back(&picture);
        }
    }
};

manifest& pictures() {
    static manifest instance;
    return instance;
}

class tile : public texture {
public:
    explicit tile(const texture_region& picture)
        : texture(across(picture.u1 - picture.u0, picture.page->width()),
                  across(picture.v1 - picture.v0, picture.page->height())),
          picture_(picture) {}

private:
    static int across(float part, int size) { return std::max(1, int(part * size + 0.5f)); }
    void load() override {
        texture& from = *picture_.page;
        make(kind::repeating, from.read_back(int(picture_.u0 * from.width() + 0.5f),
                                             int(picture_.v0 * from.height() + 0.5f), width(), height()).data());
    }
    texture_region picture_;
};

// How bright a mask's picture is, one sample a point.
struct brightness {
    int width, height;
    std::vector<std::uint8_t> samples;

    explicit brightness(const texture_region& picture)
        : width(std::max(1, int(picture.width))), height(std::max(1, int(picture.height))) {
        texture& from = *picture.page;
        const int left = int(picture.u0 * from.width() + 0.5f), top = int(picture.v0 * from.height() + 0.5f);
        const int w = int(picture.u1 * from.width() + 0.5f) - left, h = int(picture.v1 * from.height() + 0.5f) - top;
        const auto pixels = from.read_back(left, top, w, h);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                samples.push_back(pixels[(2 * y + 1) * h / (2 * height) * w + (2 * x + 1) * w / (2 * width)] & 255);
    }
};

}  // namespace

const texture_region* find_picture(std::string_view path) {
    const auto& all = pictures().pictures;
    if (const auto found = all.find(path); found != all.end()) return &found->second;
    static std::set<std::string, std::less<>> reported;
    if (reported.emplace(path).second) report_error("There is no picture \"" + std::string(path) + "\"");
    return nullptr;
}

texture_region cut(const texture_region& picture, const box& frame) {
    const float u = (picture.u1 - picture.u0) / picture.width, v = (picture.v1 - picture.v0) / picture.height;
    return {picture.page, picture.u0 + frame.x_min * u, picture.v0 + frame.y_min * v, picture.u0 + frame.x_max * u,
            picture.v0 + frame.y_max * v, frame.width(), frame.height()};
}

texture_region repeating(const texture_region& picture) {
    static std::map<std::tuple<texture*, float, float, float, float>, tile> tiles;
    auto& own = tiles.try_emplace({picture.page, picture.u0, picture.v0, picture.u1, picture.v1}, picture).first->second;
    return {.page = &own, .width = picture.width, .height = picture.height, .solid_edge = true,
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

void release_idle_pages() {
    workspace() = {};
    std::size_t memory = 0;
    for (const auto& page : pictures().pages) memory += page->loaded() ? page->width() * page->height() * 4 : 0;
    for (const auto& page : pictures().pages) page->age(memory > much_memory ? little_patience : patience);
}

}  // namespace engine
