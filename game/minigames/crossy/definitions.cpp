/*
 * Turns the JSON table of the crossing into typed records, once, when a definitions object is
 * built. A reader holds the season and makes one record from one entry, and each() runs it over a
 * list. The season picks pictures in three ways: by another key in the same entry, by another
 * block within a train, or by another list for the finds. Most keys are required, and at() throws
 * if one is absent.
 */
#include "game/minigames/crossy/definitions.hpp"

#include "engine/files.hpp"
#include "game/frame/utils/helpers.hpp"

namespace crossy {

using engine::json;

namespace {

const json& table() { return engine::files::data("data/minigames/hall/crossing.json"); }

// Keeps the order of the list; an empty one gives an empty vector.
template <class T, class Read>
std::vector<T> each(const json& list, Read read) {
    std::vector<T> all;
    for (const json& entry : list) all.push_back(read(entry));
    return all;
}

// Reads records, in the looks of the season.
struct reader {
    bool christmas;

    // Names in the table bring their own extension, whereas file() adds ".png" to those it is
    // given.
    static image_def picture(const json& image, const json& width, const json& height) {
        return {.image = table().at("folder").get<std::string>() + image.get<std::string>(), .width = width,
                .height = height};
    }
    image_def picture(const json& from) const {
        // An entry without a Christmas picture keeps its usual one; width and height are the same
        // for both.
        const bool other = christmas && from.contains("christmas_image");
        return picture(from.at(other ? "christmas_image" : "image"), from.at("width"), from.at("height"));
    }
    std::vector<image_def> pictures(const json& list) const {
        return each<image_def>(list, [this](const json& from) { return picture(from); });
    }

    static definitions::level level(const json& from) {
        definitions::level made{from.at("max_lane"), from.at("points"), from.at("pickup_points"), {}};
        // In the order of lane_kind, which indexes made.lanes: a kind added or moved there must be
        // changed here too.
        constexpr const char* kinds[] = {"bush", "water", "road", "rail"};
        for (int kind = 0; kind < definitions::lane_kinds; ++kind) {
            const json& chance = from.at("lanes").at(kinds[kind]);
            made.lanes[kind] = {chance.at("probability"), chance.at("max_size")};
        }
        return made;
    }
    // No season is looked for here, since the finds of Christmas have a list of their own.
    definitions::pickup pickup(const json& from) const {
        return {picture(from.at("img"), from.at("width"), from.at("height")),
                picture(from.at("shadow_img"), from.at("shadow_width"), from.at("shadow_height")),
                {from.at("offset_x"), from.at("offset_y")}, {from.at("xStrech"), from.at("yStrech")},
                from.value("special", false)};
    }
    definitions::floating floating(const json& from) const {
        const json& wake = from.at("wake_scale");
        return {picture(from), from.at("gap"), from.at("snap_points"), from.at("waves"), {wake[0], wake[1]}};
    }
    // All pictures of one kind of vehicle share a single width and height.
    definitions::vehicles vehicles(const json& from) const {
        definitions::vehicles made{from.at("gap"), {}};
        for (const json& image : from.at("images"))
            made.looks.push_back(picture(image, from.at("width"), from.at("height")));
        return made;
    }
    definitions::train train(const json& from) const {
        // The Christmas block replaces front, connector and wagons together, so it must hold all
        // three. Sizes, the number of wagons and the smoke are still read from the train itself.
        const json& looks = christmas && from.contains("christmas") ? from["christmas"] : from;
        const json& height = from.at("height");
        definitions::train made{picture(looks.at("front"), from.at("front_width"), height),
                               picture(looks.at("connector"), 10, 13), {}, from.at("most_wagons"),
                               from.value("smokes", false)};
        for (const json& image : looks.at("wagons"))
            made.wagons.push_back(picture(image, from.at("wagon_width"), height));
        return made;
    }
};

}  // namespace

definitions::definitions(bool christmas) : christmas(christmas), folder(table().at("folder")) {
    const reader in{christmas};
    const json& from = table();
    levels = each<level>(from.at("levels"), reader::level);
    pickups = each<pickup>(from.at(christmas ? "christmas_pickups" : "pickups"), [&](auto& r) { return in.pickup(r); });
    ground = in.picture(from.at("ground"));
    ground_colour = utils::rgb2lua(from.at("ground").at(christmas ? "christmas_color" : "color"));
    stone = in.picture(from.at("stone"));
    bushes = in.pictures(from.at("bushes"));
    snowmen = in.pictures(from.at("snowmen"));
    floats = each<floating>(from.at("floating"), [&](auto& r) { return in.floating(r); });
    // Told apart by position alone: the first entry is the cars, the second the trucks.
    cars = in.vehicles(from.at("vehicles").at(0));
    trucks = in.vehicles(from.at("vehicles").at(1));
    trains = each<train>(from.at("trains"), [&](auto& r) { return in.train(r); });
    particles = from.at("particles");
}

std::string definitions::file(const std::string& name) const {
    return folder + name + ".png";
}

std::string definitions::seasonal_file(const std::string& name) const {
    // The name "stone" becomes "christmas/stone_xmas" at Christmas; file() then puts the folder
    // before it and the extension behind.
    return file(christmas ? "christmas/" + name + "_xmas" : name);
}

}  // namespace crossy
