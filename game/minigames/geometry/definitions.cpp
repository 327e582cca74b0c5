/*
 * Reads papers, solids and planets from the data file into plain structures. The file is read
 * once, at the first call of get(), and what it returns stays in place until the program ends, so
 * others may keep references into it.
 */
#include "game/minigames/geometry/definitions.hpp"

#include "engine/files.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minigames/common/read_places.hpp"

namespace geometry {

using engine::json, engine::point;

namespace {

std::vector<point> path(const json& from) {
    const point origin = read_place(from);
    std::vector<point> dots;
    // Dots are stored relative to their path's own place: with the origin (100, 50) the dot (10,
    // -5) becomes (110, 45).
    for (const json& dot : from.at("dots")) dots.push_back({origin.x + float(dot[0]), origin.y + float(dot[1])});
    return dots;
}

definitions::solid read_solid(const json& from) {
    // The values follow the order of the members in the struct, so a member moved there must be
    // moved here too. Paths and areas start empty and are filled below.
    definitions::solid made{from.at("name"), from.at("color"), from.at("collision_width"), read_place(from), from.at("net"),
                            from.at("trims"), {}, {}, from.at("puffs")};
    for (const json& each : from.at("paths")) made.paths.push_back(path(each));
    for (const json& each : from.at("areas")) made.areas.push_back(read_corners(each));
    return made;
}

}  // namespace

const definitions& definitions::get() {
    static const definitions all;
    return all;
}

definitions::definitions() {
    const json& from = engine::files::data("data/minigames/classroom/geometry.json");
    for (const json& each : from.at("papers"))
        papers.push_back({each.at("name"), utils::rgb2lua(each.at("paper")), utils::rgb2lua(each.at("dot"))});
    for (const json& each : from.at("solids")) solids.push_back(read_solid(each));
    for (const json& each : from.at("run").at("planets")) {
        planets.push_back(each);
        // The data gives the bare name of the picture; folder and ending are added here.
        planets.back().image = dirs_def::geometry + planets.back().image + ".png";
    }
    shelf_medal = read_place(from.at("shelf_medal"));
}

}  // namespace geometry
