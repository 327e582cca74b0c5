/*
 * Reads the merging table once, on the first get(), into one constant object. File names get the
 * table's folder put in front, and optional entries turn into an empty string or 0.
 */
#include "game/minigames/merging/definitions.hpp"

#include "engine/files.hpp"

namespace merging {

using engine::json;

namespace {

const json& table() { return engine::files::data("data/minigames/biologyroom/merging.json"); }

std::string file(const json& name) { return table().at("folder").get<std::string>() + name.get<std::string>(); }

image_def picture(const json& record) {
    auto made = record.get<image_def>();
    made.image = file(record.at("image"));
    return made;
}

std::vector<image_def> pictures(const json& list) {
    std::vector<image_def> all;
    for (const json& record : list) all.push_back(picture(record));
    return all;
}

std::string text_or_none(const json& value) { return value.is_null() ? "" : value.get<std::string>(); }

}  // namespace

const definitions& definitions::get() {
    // Cells keep references to its levels and compare them by address, so the list must not be
    // copied or grow once cells exist.
    static const definitions all;
    return all;
}

definitions::definitions() {
    const json& from = table();
    for (const json& each : from.at("levels")) {
        // One base name gives two files: folder "x/" and sheet "a" lead to "x/a.json" and
        // "x/a.png".
        const std::string sheet = file(each.at("sheet"));
        // Order matters: the dish finds level n at index n - 1, and king() takes the last record.
        levels.push_back({each.at("level"), {.sprite_data = sheet + ".json", .image = sheet + ".png"},
                          each.at("radius"), each.at("points"), text_or_none(each.value("sound", json()))});
    }
    medium = pictures(from.at("medium"));
    specks = pictures(from.at("specks"));
    rim = pictures(from.at("rim"));
    fog = picture(from.at("fog"));

    const json& at = from.at("panel");
    panel = picture(at);
    button = {.image = file(at.at("button")), .width = at.at("button_width"), .height = at.at("button_height")};
    // Copied for its size; just the image differs.
    button_pressed = button;
    button_pressed.image = file(at.at("button_pressed"));
    button_x = at.at("button_x"), back_y = at.at("back_y");
    for (const json& each : from.at("boosters")) {
        // A missing time and a null one both arrive as null here, and become 0.
        const json time = each.value("time", json());
        boosters.push_back({each.at("id"), each.at("label"), each.at("popup"),
                            {.image = file(each.at("image")), .width = each.at("width"), .height = each.at("height")},
                            each.at("y"), time.is_null() ? 0 : time.get<double>(), each.at("price")});
    }
}

}  // namespace merging
