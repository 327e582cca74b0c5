/*
 * Turns sections of the tank's JSON table into picture lists and typed limits for fish and eels.
 * The two picture lists are built anew on each call, so they follow the Christmas setting of that
 * moment. Bands, bounds and eel animations are parsed at first use and kept in static storage, so
 * references to them stay valid. The height limits at a given x come from the band's lines where
 * these reach, and from the bounds of the water elsewhere.
 */
#include "game/collections/aquarium/def_aquarium.hpp"

#include <algorithm>

#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"

namespace aquarium {

using engine::json;
using engine::point;

namespace {

bool is_christmas() { return tavrin_settings.pack("christmas"); }

// A missing key gives an empty line, which `height_at` answers with its fallback.
std::vector<point> line(const json& record, const char* key) {
    std::vector<point> made;
    for (const json& at : record.value(key, json::array())) made.push_back({at[0], at[1]});
    return made;
}

// Where the line is at x; beside its ends, `otherwise`.
float height_at(const std::vector<point>& line, float x, float otherwise) {
    for (std::size_t i = 1; i < line.size(); ++i) {
        const point from = line[i - 1], to = line[i];
        if (x < from.x || x > to.x) continue;
        // From (0, 100) to (200, 140), x = 50 gives 100 + 40 * 50 / 200 = 110. A vertical piece
        // would divide by zero, so its first point counts.
        return from.x == to.x ? from.y : from.y + (to.y - from.y) * (x - from.x) / (to.x - from.x);
    }
    return otherwise;
}

}  // namespace

const json& table(std::string_view section) { return engine::files::data("data/aquarium.json").at(section); }

std::vector<json> scenery() {
    std::vector<json> rows = table("scenery");
    if (!is_christmas()) return rows;
    const auto find = [&](const json& name) {
        return std::ranges::find_if(rows, [&](const json& row) { return row.at("name") == name; });
    };
    for (const json& row : table("scenery_christmas")) {
        const auto before = find(row.value("after", ""));
        // Right behind the picture it names, or at the end if that is not found; of two rows that
        // name the same picture, the later one lands directly behind it.
        rows.insert(before == rows.end() ? before : std::next(before), row);
    }
    // Taken out after the insertions, so that a picture which goes can still mark the place of one
    // that comes.
    for (const json& name : table("not_at_christmas"))
        std::erase_if(rows, [&name](const json& row) { return row.at("name") == name; });
    return rows;
}

std::vector<json> front() {
    std::vector<json> rows = table("front");
    if (is_christmas())
        for (const json& row : table("front_christmas")) rows.push_back(row);
    return rows;
}

const band& get_band(int number) {
    static const auto all = [] {
        std::vector<band> made;
        for (int n = 1; n <= bands; ++n) {
            const json& row = table("bands").at("fish_" + std::to_string(n));
            made.push_back({line(row, "bottom"), line(row, "top"), row.value("layer_up", std::vector<std::string>()),
                            row.value("layer_down", std::vector<std::string>())});
        }
        return made;
    }();
    // Any number outside 1 to `bands` throws here, 0 included, as it wraps to a huge index.
    return all.at(std::size_t(number - 1));
}

const engine::box& swim_bounds() {
    static const engine::box all = [] {
        const json& row = table("swim_bounds");
        return engine::box{row.at("x_min"), row.at("y_min"), row.at("x_max"), row.at("y_max")};
    }();
    return all;
}

y_limits get_y_limits(int band, float x) {
    const auto& lines = get_band(band);
    return {height_at(lines.top, x, swim_bounds().y_min), height_at(lines.bottom, x, swim_bounds().y_max)};
}

const eel_animation& get_eel_animation(const std::string& name) {
    static const auto all = [] {
        std::map<std::string, eel_animation> made;
        for (const auto& [key, row] : table("eel_animations").items())
            made[key] = {row.at("offset_x"), row.at("offset_y"), row.at("next_animations"), row.value("waits", false)};
        return made;
    }();
    return all.at(name);
}

}  // namespace aquarium
