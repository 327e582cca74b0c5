#include "engine/render/atlas.hpp"

#include <stb_rect_pack.h>

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/render/texture.hpp"

namespace engine {

namespace {

constexpr int page_size = 2048;
constexpr int border = 4;      // what a picture's edge spreads around it, clean at a quarter of its size
constexpr int patience = 600;  // drawings, about ten seconds
constexpr float least_seen = 0.25f;  // of a page, by area: what is read again then costs no drawing

int rounded_up(int size) { return (size + border - 1) / border * border; }

class atlas_page : public texture {
public:
    atlas_page(int width, int height) : texture(width, height), nodes_(width) { clear(); }
    ~atlas_page() override { clear(); }

    void clear() {
        for (texture_region* region : std::exchange(regions_, {})) region->page = nullptr;
        stbrp_init_target(&free_, width(), height(), nodes_.data(), width());
    }

    // Answers false when there is no room left.
    bool add(texture_region& region, const bitmap& picture) {
        stbrp_rect place = {0, rounded_up(picture.width + 2 * border), rounded_up(picture.height + 2 * border)};
        if (!stbrp_pack_rects(&free_, &place, 1)) return false;
        id();
        write(place.x, place.y, place.w, place.h, spread(picture, place.w, place.h).data());
        const float x = float(place.x + border), y = float(place.y + border);
        region.page = this, region.seen = true;
        region.u0 = x / width(), region.u1 = (x + picture.width) / width();
        region.v0 = y / height(), region.v1 = (y + picture.height) / height();
        regions_.push_back(&region);
        return true;
    }

    // How much of what lies on the page was drawn since the last time; of an empty one, nothing.
    float part_seen() {
        float all = 1e-6f, seen = 0;
        for (texture_region* region : regions_) {
            const float area = (region->u1 - region->u0) * (region->v1 - region->v0);
            all += area;
            if (std::exchange(region->seen, false)) seen += area;
        }
        return seen / all;
    }

private:
    void load() override { make(kind::picture, nullptr); }

    static std::vector<std::uint32_t> spread(const bitmap& picture, int width, int height) {
        std::vector<std::uint32_t> wider;
        wider.reserve(std::size_t(width) * height);
        for (int y = 0; y < height; ++y) {
            const int row = std::clamp(y - border, 0, picture.height - 1);
            const auto first = picture.pixels.begin() + std::ptrdiff_t(row) * picture.width;
            const auto end = first + picture.width;
            wider.insert(wider.end(), border, *first);
            wider.insert(wider.end(), first, end);
            wider.insert(wider.end(), width - border - picture.width, end[-1]);
        }
        return wider;
    }

    stbrp_context free_;
    std::vector<stbrp_node> nodes_;
    std::vector<texture_region*> regions_;
};

std::vector<std::unique_ptr<atlas_page>>& pages() {
    static auto& list = *new std::vector<std::unique_ptr<atlas_page>>;
    return list;
}

}  // namespace

void put_on_page(texture_region& region, const bitmap& picture) {
    for (const auto& page : pages())
        if (page->add(region, picture)) return;
    const int width = rounded_up(picture.width + 2 * border), height = rounded_up(picture.height + 2 * border);
    const bool too_large = width > page_size || height > page_size;
    pages().push_back(too_large ? std::make_unique<atlas_page>(width, height)
                                : std::make_unique<atlas_page>(page_size, page_size));
    pages().back()->add(region, picture);
}

void release_idle_pages() {
    static int drawings = 0;
    if (++drawings % patience == 0) std::erase_if(pages(), [](const auto& page) { return page->part_seen() < least_seen; });
}

// The next pictures come onto the same pages: a card may hold on to the memory of those that are let go for a while.
void release_all_pages() {
    std::erase_if(pages(), [](const auto& page) { return page->width() != page_size || page->height() != page_size; });
    for (const auto& page : pages()) page->clear();
}

}  // namespace engine
