#include "engine/render/textures.hpp"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>
#include <set>
#include <string>
#include <utility>

#include "engine/display/display_object.hpp"
#include "engine/guard.hpp"
#include "engine/render/atlas.hpp"
#include "engine/render/bitmap_texture.hpp"
#include "engine/render/forerunner.hpp"
#include "engine/render/stored_picture.hpp"

namespace engine {

namespace {

// What `find_picture` gave out is one of ours, and never const.
stored_picture& stored(const texture_region& picture) {
    return static_cast<stored_picture&>(const_cast<texture_region&>(picture));
}

std::map<const texture_region*, bitmap_texture>& tiles() {
    static auto& all = *new std::map<const texture_region*, bitmap_texture>;
    return all;
}

forerunner& ahead() {
    static auto& instance = *new forerunner;
    return instance;
}

// Where a mask's picture is bright, one sample a point.
struct brightness {
    int width, height;
    std::vector<bool> samples;

    explicit brightness(const texture_region& region)
        : width(std::max(1, int(region.width))), height(std::max(1, int(region.height))) {
        const bitmap picture = stored(region).read();
        const auto place = [](int sample, int samples, int size) { return (2 * sample + 1) * size / (2 * samples); };
        for (int y = 0; y < height; ++y) {
            const auto* row = &picture.pixels[std::size_t(place(y, height, picture.height)) * picture.width];
            for (int x = 0; x < width; ++x) samples.push_back((row[place(x, width, picture.width)] & 255) > 127);
        }
    }
};

}  // namespace

const texture_region* find_picture(std::string_view path) {
    const auto& all = stored_pictures();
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
    if (!whole.page) whole.put_on_page(whole.for_screen(whole.read(), sharpness()));
    whole.seen = true;
    if (!picture.sheet) return whole;
    texture_region frame = picture;
    const float across = whole.u1 - whole.u0, down = whole.v1 - whole.v0;
    frame.page = whole.page;
    frame.u0 = whole.u0 + picture.u0 * across, frame.u1 = whole.u0 + picture.u1 * across;
    frame.v0 = whole.v0 + picture.v0 * down, frame.v1 = whole.v0 + picture.v1 * down;
    return frame;
}

void expect(const texture_region& picture) {
    if (picture.page) picture.seen = true;
    else if (stored_picture& whole = stored(picture.sheet ? *picture.sheet : picture); whole.page) whole.seen = true;
    else ahead().expect(whole);
}

void tend_pictures() {
    static float shown_in = sharpness();
    if (std::exchange(shown_in, sharpness()) != shown_in) release_pictures();
    constexpr int patience = 600;  // drawings
    for (auto one = tiles().begin(); one != tiles().end();)
        one = one->second.unused_for(patience) ? tiles().erase(one) : std::next(one);
    release_idle_pages();
    ahead().go_on();
}

void release_pictures() {
    ahead().forget();
    tiles().clear();
    release_all_pages();
}

texture_region repeating(const texture_region& picture) {
    auto found = tiles().find(&picture);
    if (found == tiles().end()) {
        const stored_picture& whole = stored(picture);
        found = tiles().try_emplace(&picture, whole.for_screen(whole.read(), sharpness()), true).first;
    }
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
    return x >= 0 && y >= 0 && x < width && y < height && samples[y * width + x];
}

}  // namespace engine
