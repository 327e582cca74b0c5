#include "tools/bake/pages.hpp"

#include <lz4.h>
#include <stb_rect_pack.h>

#include <algorithm>
#include <cstring>

#include "tools/bake/cache.hpp"

namespace bake {

namespace {

constexpr int page_size = 2048;
constexpr int border = 4;  // clean even when the page is shown at a quarter of its size

}  // namespace

std::vector<pixel_box> arrange(std::vector<picture>& pictures) {
    std::vector<pixel_box> pages;
    std::vector<stbrp_rect> left;
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        stbrp_rect box{int(i), pictures[i].pixels.width + 2 * border, pictures[i].pixels.height + 2 * border};
        if (box.w <= page_size && box.h <= page_size) {
            left.push_back(box);
        } else {  // a page of its own
            pictures[i].page = int(pages.size());
            pictures[i].x = pictures[i].y = border;
            pages.push_back({0, 0, box.w, box.h});
        }
    }
    while (!left.empty()) {
        stbrp_context context;
        std::vector<stbrp_node> nodes(page_size);
        stbrp_init_target(&context, page_size, page_size, nodes.data(), int(nodes.size()));
        stbrp_pack_rects(&context, left.data(), int(left.size()));
        pixel_box used;
        for (const stbrp_rect& box : left) {
            if (!box.was_packed) continue;
            picture& packed = pictures[box.id];
            packed.page = int(pages.size());
            packed.x = box.x + border;
            packed.y = box.y + border;
            used.right = std::max(used.right, box.x + box.w);
            used.bottom = std::max(used.bottom, box.y + box.h);
        }
        pages.push_back(used);
        std::erase_if(left, [](const stbrp_rect& box) { return box.was_packed; });
    }
    return pages;
}

void write_page(const std::filesystem::path& file, pixel_box size, const std::vector<picture>& pictures, int page) {
    bitmap all(size.width(), size.height());
    for (const picture& picture : pictures) {
        if (picture.page != page) continue;
        const bitmap& from = picture.pixels;
        for (int y = -border; y < from.height + border; ++y) {
            const std::uint32_t* source = from.row(std::clamp(y, 0, from.height - 1));
            std::uint32_t* target = all.row(picture.y + y) + picture.x;
            std::copy_n(source, from.width, target);
            std::fill_n(target - border, border, source[0]);
            std::fill_n(target + from.width, border, source[from.width - 1]);
        }
    }
    const int bytes = int(all.pixels.size() * 4);
    std::string packed(8 + LZ4_compressBound(bytes), 0);
    const std::uint32_t header[] = {std::uint32_t(all.width), std::uint32_t(all.height)};
    std::memcpy(packed.data(), header, 8);
    packed.resize(8 + LZ4_compress_default(reinterpret_cast<const char*>(all.pixels.data()), packed.data() + 8, bytes,
                                           int(packed.size()) - 8));
    write(file, packed);
}

}  // namespace bake
