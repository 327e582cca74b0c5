#include "game/minigames/coloring/swatch.hpp"

#include <algorithm>

#include "engine/files.hpp"

namespace coloring {

colored_region swatch::lay_on(colored_region region) const {
    if (!is_texture()) return {.color = id};
    (glitter ? region.glitter : region.pattern) = glitter ? glitter : pattern;
    region.on_top = glitter ? "glitter" : "pattern";
    return region;
}

colored_region swatch::lift_from(colored_region region) const {
    (glitter ? region.glitter : region.pattern) = 0;
    return region;
}

const std::vector<swatch>& swatches() {
    static const std::vector<swatch> all = [] {
        const auto& book = engine::files::data("data/minigames/artroom/coloring.json");
        std::vector<swatch> read;
        for (int id = 1; const auto& entry : book.at("swatches")) {
            record::read(read.emplace_back(swatch{.id = id, .sort_index = double(id)}), entry);
            ++id;
        }
        std::ranges::sort(read, {}, &swatch::sort_index);
        return read;
    }();
    return all;
}

}  // namespace coloring
