/*
 * Packs drawn pictures into files and gathers the tables by which they are found again. serve()
 * has each recipe's dish written to a cache folder, as one file of blocks beside a table.json,
 * then goes through the recipes in order and merges their tables into pictures.json and
 * data/parts.json. The two stages meet only in those folders, so whatever the second needs to know
 * of a dish must stand in its table.json.
 */
#include "tools/bake/drawings/serving.hpp"

#include <lz4.h>

#include <algorithm>
#include <numeric>

#include "tools/bake/cores.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

std::vector<std::size_t> numbers_to(std::size_t count) {
    std::vector<std::size_t> numbers(count);
    std::iota(numbers.begin(), numbers.end(), 0);
    return numbers;
}

// Its premultiplied RGBA pixels as one LZ4 block.
std::string packed(const bitmap& picture) {
    const int bytes = int(picture.pixels.size() * 4);
    std::string block(LZ4_compressBound(bytes), 0);
    // The buffer has LZ4's worst-case size, so even pixels that don't compress fit; the block is
    // then cut to what was written.
    block.resize(LZ4_compress_default(reinterpret_cast<const char*>(picture.pixels.data()), block.data(), bytes,
                                      int(block.size())));
    return block;
}

}  // namespace

void dish::write(const fs::path& folder) const {
    std::vector<std::string> blocks(pictures.size());
    // Each job writes only its own element of a vector that no longer grows, so no lock is needed.
    on_all_cores(numbers_to(pictures.size()), [&](std::size_t i) { blocks[i] = packed(pictures[i].pixels); });

    json table = {{"pictures", json::object()}, {"parts", parts}, {"files", files}};
    std::string all;
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const picture& p = pictures[i];
        // The offset is the length before this block is added: blocks of 100 and 50 bytes lie at 0
        // and 100.
        table["pictures"][p.name] = {{"at", all.size()}, {"bytes", blocks[i].size()}, {"w", p.pixels.width},
                                     {"h", p.pixels.height}, {"width", p.width}, {"height", p.height}};
        all += blocks[i];
    }
    bake::write(folder / "table.json", table.dump());
    bake::write(folder / "pictures", all);
}

void serve(const std::vector<recipe>& recipes, double scale, const cache& cache, resource_folder& resources) {
    std::vector<fs::path> folders(recipes.size());
    on_all_cores(numbers_to(recipes.size()), [&](std::size_t i) {
        folders[i] = cache.get(recipes[i].key.text(), [&](const fs::path& folder) { recipes[i].make().write(folder); });
    });

    json pictures = {{"scale", scale}, {"files", json::array()}, {"pictures", json::object()}}, parts = json::object();
    for (std::size_t i = 0; i < recipes.size(); ++i) {
        // A recipe named "images/ui" gets the file "pictures/images-ui".
        std::string file = recipes[i].name;
        std::ranges::replace(file, '/', '-');
        file = "pictures/" + file;
        resources.put(file, folders[i] / "pictures");

        json table = read_json(folders[i] / "table.json");
        for (auto& [name, picture] : table["pictures"].items()) {
            // Each recipe adds exactly one file, so its index is also the index in "files".
            picture["file"] = i;
            pictures["pictures"][name] = std::move(picture);
        }
        pictures["files"].push_back(file);
        parts.update(table["parts"]);
        for (const auto& [name, content] : table["files"].items()) resources.put_text(name, content.dump());
    }
    resources.put_text("pictures.json", pictures.dump());
    resources.put_text("data/parts.json", parts.dump());
}

}  // namespace bake
