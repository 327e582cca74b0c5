#include "game/minigames/geometry/results.hpp"

#include "game/frame/utils/table_files.hpp"
#include "game/minigames/geometry/definitions.hpp"

namespace geometry {

using engine::json;

namespace {

constexpr auto file = "classroom_shapes_data";

int number(const json& record, const char* key) {
    const auto found = record.is_object() ? record.find(key) : record.end();
    return found != record.end() && found->is_number_integer() ? found->get<int>() : 0;
}

}  // namespace

results results::load() {
    const auto& def = definitions::get();
    const json saved = utils::loadTable(file);
    results made;
    for (std::size_t i = 0; i < def.solids.size(); ++i) {
        const json record = saved.is_array() && i < saved.size() ? saved[i] : json();
        const int color = number(record, "color");
        made.all_.push_back({color > int(def.papers.size()) ? 0 : std::max(color, 0),
                             std::max(number(record, "score"), 0),
                             record.is_object() && record.value("new", json()) == true});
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
    for (result& each : all_) each.is_new = false;
    result& made = all_.at(std::size_t(solid - 1));
    made = {color, std::max(made.score, score), made.score < score};
}

}  // namespace geometry
