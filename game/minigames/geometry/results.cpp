/*
 * Loads, updates and saves the list of results, one entry for each defined solid in the same
 * order. Loading repairs what doesn't fit the definitions, so the list is complete even without a
 * usable file.
 */
#include "game/minigames/geometry/results.hpp"

#include "game/frame/record.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/minigames/geometry/definitions.hpp"

namespace geometry {

using engine::json;

namespace {

constexpr auto file = "classroom_shapes_data";

}  // namespace

results results::load() {
    const auto& def = definitions::get();
    const json saved = utils::loadTable(file);
    results made;
    for (std::size_t i = 0; i < def.solids.size(); ++i) {
        result& each = made.all_.emplace_back();
        // A solid beyond the end of the saved list keeps its defaults, not made and without
        // points.
        if (saved.is_array() && i < saved.size()) record::read(each, saved[i]);
        // An unknown paper counts as not made, since paper_of() would fail on its number.
        if (each.color < 0 || each.color > int(def.papers.size())) each.color = 0;
        each.score = std::max(each.score, 0);
    }
    return made;
}

void results::save() const {
    json table = json::array();
    for (const result& each : all_) {
        table.push_back({{"color", each.color}, {"score", each.score}});
        if (each.is_new) table.back()["new"] = true;
    }
    utils::saveTable(table, file);
}

void results::enter(int solid, int color, int score) {
    // At most one solid is marked as new, the one from the latest run.
    for (result& each : all_) each.is_new = false;
    result& made = all_.at(std::size_t(solid - 1));
    // The old score is read before it is replaced: 12 and then 15 gives 15 and new; an equal score
    // isn't new.
    made = {color, std::max(made.score, score), made.score < score};
}

}  // namespace geometry
