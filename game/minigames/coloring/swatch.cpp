#include "game/minigames/coloring/swatch.hpp"

#include <algorithm>

#include "engine/files.hpp"
#include "game/frame/record.hpp"

namespace coloring {

const std::vector<swatch>& swatches() {
    static const std::vector<swatch> all = [] {
        std::vector<swatch> read;
        for (int id = 1; const auto& entry : engine::files::data("data/minigames/artroom/coloring.json").at("swatches")) {
            record::read(read.emplace_back(swatch{.id = id, .sort_index = double(id)}), entry);
            ++id;
        }
        std::ranges::sort(read, {}, &swatch::sort_index);
        return read;
    }();
    return all;
}

}  // namespace coloring
