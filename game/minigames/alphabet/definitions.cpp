/*
 * Reads the toys, colours and compartments once, at the first call of get(), and hands out the
 * same constant object from then on. Other code keeps pointers and references into its vectors, so
 * these must not change after construction.
 */
#include "game/minigames/alphabet/definitions.hpp"

#include "engine/files.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minigames/common/read_places.hpp"

namespace alphabet {

using engine::json;

namespace {

// Written as middle and size.
engine::box read_box(const json& from) {
    // For example 0, 50, 80, 60 becomes the box from (-40, 20) to (40, 80).
    const float x = from.at(0), y = from.at(1), width = from.at(2), height = from.at(3);
    return {x - width / 2, y - height / 2, x + width / 2, y + height / 2};
}

}  // namespace

const definitions& definitions::get() {
    static const definitions all;
    return all;
}

definitions::definitions() {
    const json& from = engine::files::data("data/minigames/classroom/alphabet.json");
    for (const json& each : from.at("toys"))
        toys.push_back({each.at("name"), each.at("image"), each.at("width"), each.at("height")});
    for (const json& each : from.at("letter_colors")) letter_colors.push_back(utils::rgb2lua(each));
    box_y = from.at("toy_box").at("y");
    for (const json& each : from.at("compartments"))
        compartments.push_back({read_place(each.at("card")), read_place(each.at("landing")),
                                read_box(each.at("drop"))});
    label_contour = utils::rgb2lua(from.at("label_contour"));
}

}  // namespace alphabet
