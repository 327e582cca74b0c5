/*
 * Lays pictures on texture pages and serves the pages with their tables. arrange() gives every
 * picture a page and a place, paint() draws one page from them, and dish::write() stores a dish's
 * pages as numbered files beside a table.json. serve() collects the folders of all recipes, joins
 * their pages into one list and writes the merged tables. Pages and places must be set before
 * paint() or dish::write() uses them; x and y are those of a picture's own pixels, inside its
 * border.
 */
#include "tools/bake/pages.hpp"

#include <lz4.h>
#include <stb_rect_pack.h>

#include <algorithm>
#include <cstring>
#include <numeric>

#include "tools/bake/cores.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

constexpr int page_size = 2048;
constexpr int border = 4;  // clean even when the page is shown at a quarter of its size

// Width and height (little-endian, 32 bits), then the premultiplied RGBA pixels as one LZ4 block.
void write_page(const fs::path& file, const bitmap& page) {
    const int bytes = int(page.pixels.size() * 4);
    std::string packed(8 + LZ4_compressBound(bytes), 0);
    const std::uint32_t header[] = {std::uint32_t(page.width), std::uint32_t(page.height)};
    std::memcpy(packed.data(), header, 8);
    // LZ4 writes behind the 8 bytes of the header and so gets that much less room; the resize then
    // cuts off what the worst-case size left over.
    packed.resize(8 + LZ4_compress_default(reinterpret_cast<const char*>(page.pixels.data()), packed.data() + 8, bytes,
                                           int(packed.size()) - 8));
    write(file, packed);
}

}  // namespace

std::vector<pixel_box> arrange(std::vector<picture>& pictures, int page_size) {
    std::vector<pixel_box> pages;
    std::vector<stbrp_rect> left;
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        stbrp_rect box{int(i), pictures[i].pixels.width + 2 * border, pictures[i].pixels.height + 2 * border};
        // The border counts too: on a page of 2048, a picture 2040 wide makes a box of 2048 and
        // fits, while one of 2041 gets a page for itself.
        if (box.w <= page_size && box.h <= page_size) {
            left.push_back(box);
        } else {  // a page of its own
            pictures[i].page = int(pages.size());
            pictures[i].x = pictures[i].y = border;
            pages.push_back({0, 0, box.w, box.h});
        }
    }
    // Each round fills one page with what the packer can place and keeps the rest for the next. It
    // comes to an end because every box in `left` would fit on an empty page, so each round places
    // something.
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
            // The page reaches only as far as its boxes do, so one that isn't full takes less
            // room.
            used.right = std::max(used.right, box.x + box.w);
            used.bottom = std::max(used.bottom, box.y + box.h);
        }
        pages.push_back(used);
        // The ids are indexes into `pictures`, not into `left`, so they stay right as it shrinks.
        std::erase_if(left, [](const stbrp_rect& box) { return box.was_packed; });
    }
    return pages;
}

bitmap paint(pixel_box size, const std::vector<picture>& pictures, int page) {
    bitmap result(size.width(), size.height());
    for (const picture& picture : pictures) {
        if (picture.page != page) continue;
        const bitmap& from = picture.pixels;
        for (int y = -border; y < from.height + border; ++y) {
            // Rows above and below the picture repeat its first and last one, and the two fills do
            // the same sideways, which covers the corners as well. A picture needs at least one
            // pixel for this.
            const std::uint32_t* source = from.row(std::clamp(y, 0, from.height - 1));
            std::uint32_t* target = result.row(picture.y + y) + picture.x;
            std::copy_n(source, from.width, target);
            std::fill_n(target - border, border, source[0]);
            std::fill_n(target + from.width, border, source[from.width - 1]);
        }
    }
    return result;
}

void dish::write(const fs::path& folder) const {
    json table = {{"pages", json::array()}, {"pictures", json::object()}, {"parts", parts}, {"files", files}};
    for (const pixel_box& page : pages) table["pages"].push_back({{"width", page.width()}, {"height", page.height()}});
    for (const picture& p : pictures)
        table["pictures"][p.name] = {{"page", p.page}, {"x", p.x}, {"y", p.y}, {"w", p.pixels.width},
                                     {"h", p.pixels.height}, {"width", p.width}, {"height", p.height}};
    bake::write(folder / "table.json", table.dump());

    std::vector<int> numbers(pages.size());
    std::iota(numbers.begin(), numbers.end(), 0);
    // A file's number is its index in "pages", by which serve() finds it again. Each page is
    // painted inside its own job, so not all bitmaps have to be in memory at once.
    on_all_cores(numbers, [&](int i) { write_page(folder / (std::to_string(i) + ".page"), paint(pages[i], pictures, i)); });
}

void serve(const std::vector<recipe>& recipes, double scale, const cache& cache, resource_folder& resources) {
    std::vector<fs::path> folders(recipes.size());
    std::vector<std::size_t> numbers(recipes.size());
    std::iota(numbers.begin(), numbers.end(), 0);
    on_all_cores(numbers, [&](std::size_t i) {
        folders[i] = cache.get(recipes[i].key.text(), [&](const fs::path& folder) { recipes[i].make().write(folder); });
    });

    json pictures = {{"scale", scale}, {"pages", json::array()}, {"pictures", json::object()}}, parts = json::object();
    for (std::size_t i = 0; i < recipes.size(); ++i) {
        json table = read_json(folders[i] / "table.json");
        // Each dish counts its pages from 0. If 3 pages are listed already, `first` is 3, and a
        // picture on the dish's page 1 ends up on page 4. It must be read before this dish's pages
        // are added.
        const std::size_t first = pictures["pages"].size();
        for (std::size_t page = 0; page < table["pages"].size(); ++page) {
            // Page 0 of a recipe named "images/ui" becomes "pages/images-ui-0.page".
            std::string file = recipes[i].name + "-" + std::to_string(page) + ".page";
            std::ranges::replace(file, '/', '-');
            table["pages"][page]["file"] = "pages/" + file;
            pictures["pages"].push_back(table["pages"][page]);
            resources.put("pages/" + file, folders[i] / (std::to_string(page) + ".page"));
        }
        for (auto& [name, picture] : table["pictures"].items()) {
            picture["page"] = picture["page"].get<std::size_t>() + first;
            pictures["pictures"][name] = std::move(picture);
        }
        // Where two recipes have a part of the same name, the later one's entry stays.
        parts.update(table["parts"]);
        for (const auto& [name, content] : table["files"].items()) resources.put_text(name, content.dump());
    }
    resources.put_text("pictures.json", pictures.dump());
    resources.put_text("data/parts.json", parts.dump());
}

}  // namespace bake
