#include "engine/render/stored_picture.hpp"

#include <lz4.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <utility>
#include <vector>

#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/render/atlas.hpp"
#include "engine/render/screen.hpp"

namespace engine {

namespace {

picture_list read_manifest() {
    picture_list pictures;
    const auto text = files::read(files::folder::resources, "pictures.json");
    const json data = json::parse(text.value_or("{}"), nullptr, false);  // not kept: it is large
    if (!data.contains("pictures")) return pictures;
    static auto& packs = *new std::vector<std::filesystem::path>;
    for (const std::string file : data.at("files")) packs.push_back(files::path(files::folder::resources, file));
    for (const auto& [path, entry] : data.at("pictures").items()) {
        auto& picture = pictures[path];
        picture.name = path;
        picture.width = entry.at("width"), picture.height = entry.at("height");
        picture.file = &packs.at(entry.at("file").get<std::size_t>());
        picture.at = entry.at("at"), picture.bytes = entry.at("bytes");
        picture.columns = entry.at("w"), picture.rows = entry.at("h");
    }
    return pictures;
}

// More than half of the pixels along its edge are opaque.
bool has_solid_edge(const bitmap& picture) {
    int solid = 0;
    const auto look_at = [&](int x, int y) { solid += picture.row(y)[x] >> 24 == 255; };
    for (int x = 0; x < picture.width; ++x) look_at(x, 0), look_at(x, picture.height - 1);
    for (int y = 0; y < picture.height; ++y) look_at(0, y), look_at(picture.width - 1, y);
    return solid > picture.width + picture.height;
}

}  // namespace

picture_list& stored_pictures() {
    static auto& all = *new auto(read_manifest());
    return all;
}

float sharpness() { return std::ceil(screen::pixels_per_point()); }

bitmap stored_picture::unpack() const {
    bitmap made(columns, rows);
    const int expected = int(made.pixels.size() * sizeof(std::uint32_t));
    std::string packed(bytes, 0);
    std::ifstream pack(*file, std::ios::binary);
    pack.seekg(std::streamoff(at)).read(packed.data(), std::streamsize(packed.size()));
    const bool whole = pack && LZ4_decompress_safe(packed.data(), reinterpret_cast<char*>(made.pixels.data()),
                                                   int(packed.size()), expected) == expected;
    return whole ? std::move(made) : bitmap();
}

bitmap stored_picture::read() const {
    bitmap made = unpack();
    if (made.width) return made;
    report_error("The picture \"" + name + "\" can't be read from " + file->string());
    return {columns, rows};
}

bitmap stored_picture::for_screen(bitmap unpacked, float sharpness) const {
    const float size = sharpness * width / float(columns);
    if (size >= 1) return unpacked;
    const auto smaller = [size](int pixels) { return std::max(1, int(std::lround(float(pixels) * size))); };
    return unpacked.shrunk(smaller(columns), smaller(rows));
}

void stored_picture::put_on_page(const bitmap& pixels) {
    solid_edge = has_solid_edge(pixels);
    engine::put_on_page(*this, pixels);
}

}  // namespace engine
