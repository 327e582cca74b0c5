/*
 * Works out where the window comes up and remembers it for the next time. find_place joins the
 * saved rectangle with the screens connected now and lets next_place decide between them;
 * keep_place writes what the next start reads. next_place takes the screens as an argument, so its
 * result depends on nothing but what it is given.
 */
#include "engine/render/window_place.hpp"

#include <SDL_video.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/files.hpp"

namespace engine::window {

namespace {

constexpr auto file = "window.json";
constexpr float part_of_the_screen = 0.9f;

int shared(const SDL_Rect& a, const SDL_Rect& b) {
    SDL_Rect common;
    return SDL_IntersectRect(&a, &b, &common) ? common.w * common.h : 0;
}

SDL_Rect centred(int width, int height, const SDL_Rect& in) {
    return {in.x + (in.w - width) / 2, in.y + (in.h - height) / 2, width, height};
}

SDL_Rect largest(const SDL_Rect& in, float shape, float part = 1) {
    const float height = part * std::min(float(in.h), float(in.w) / shape);
    return centred(int(std::lround(height * shape)), int(std::lround(height)), in);
}

std::vector<desktop> screens_of_today() {
    std::vector<desktop> all;
    for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i) {
        desktop one{};
        if (SDL_GetDisplayBounds(i, &one.whole) != 0) continue;
        if (SDL_GetDisplayUsableBounds(i, &one.free) != 0) one.free = one.whole;
        all.push_back(one);
    }
    return all;
}

// A missing file reads as empty text, which parses to a discarded value without throwing; `at`
// then throws, as it does for a lost key. Either way the answer is an empty rectangle, which
// next_place takes for the first time.
place last_time() {
    const json left = json::parse(files::read(files::folder::caches, file).value_or(""), nullptr, false);
    try {
        const auto [x, y, width, height] = left.at("place").get<std::array<int, 4>>();
        return {{x, y, width, height}, left.at("full_screen")};
    } catch (const json::exception&) {
        return {};
    }
}

}  // namespace

place find_place(bool full_screen) {
    const auto screens = screens_of_today();
    place found = last_time();
    found.full_screen = found.full_screen || full_screen;
    if (!screens.empty()) found.at = next_place(found, screens);
    return found;
}

void keep_place(const place& left) {
    const json text = {{"place", {left.at.x, left.at.y, left.at.w, left.at.h}}, {"full_screen", left.full_screen}};
    files::write(files::folder::caches, file, text.dump());
}

// The game shows at least 480 x 320 points and at most 704 x 360.
float shape_for(int width, int height) { return std::clamp(float(width) / float(height), 480 / 360.f, 704 / 320.f); }

// A window that is new or comes back from the full screen has its shape, so that neither has bars beside the picture.
SDL_Rect next_place(const place& last, const std::vector<desktop>& screens) {
    // Without an old window every screen shares 0 and the first one is taken. `screens` must not
    // be empty, which find_place checks.
    const auto& screen = *std::ranges::max_element(screens, {}, [&](const desktop& one) { return shared(one.free, last.at); });
    const float shape = shape_for(screen.whole.w, screen.whole.h);
    // With 1920 x 1040 free of 1920 x 1080 the shape is 1.78, the height 0.9 * 1040 = 936 and the
    // width 1664, placed at 128, 52.
    const SDL_Rect first = largest(screen.free, shape, part_of_the_screen);
    if (SDL_RectEmpty(&last.at)) return first;

    // A window that hangs over the edge by one pixel already counts as outside; it is centred and
    // cut to the size of a first window.
    const bool inside = shared(screen.free, last.at) == last.at.w * last.at.h;
    const SDL_Rect again = inside ? last.at : centred(std::min(last.at.w, first.w), std::min(last.at.h, first.h), screen.free);
    return last.full_screen ? largest(again, shape) : again;
}

}  // namespace engine::window
