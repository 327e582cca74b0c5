/*
 * Turns the table of the pets' world into typed pages, gift sets and positions. Pages are built on
 * first use and kept, so page numbers and references to their gifts hold from then on. A page's
 * gift draws its motions from a named group, filled up from the default motion. Required keys are
 * read with at(), which throws when one is missing.
 */
#include "game/minis/world/world_data.hpp"

#include <algorithm>

#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/scenes.hpp"
#include "game/frame/tavrin_settings.hpp"

namespace {

using engine::json;

const json& table() { return engine::files::data("data/minis_world.json"); }

// What a motion leaves out it takes from the default one.
gift_motion read_motion(const json& own) {
    // A copy, since the patch changes it. Nested objects are merged key by key: an own motion with
    // just an x in "end" keeps the default start, middle and other values of the end.
    json all = table().at("gift_motions").at("default");
    all.merge_patch(own);
    gift_motion made;
    record::read(made.start, all.at("start"));
    record::read(made.middle, all.at("middle"));
    record::read(made.end, all.at("end"));
    return made;
}

gift_set read_set(const std::string& name) {
    const json &from = table().at("gift_sets").at(name), &motion = table().at("gift_motions").at(from.at("motion"));
    gift_set made{.name = name, .contents = read_motion(motion.value("contents", json::object()))};
    // Pieces and motions are paired by position: the size before the push is the index, so the
    // third piece takes motion 2.
    for (const json& piece : from.at("pieces"))
        made.pieces.push_back({piece.at("type"), piece.at("id"), piece.value("ignore_holes", true),
                               read_motion(motion.at("pieces").at(made.pieces.size()))});
    return made;
}

gift_shape read_shape(const std::string& name) {
    const json& from = table().at("gift_shapes").at(name);
    return {name, from.at("pictures"), from.at("width"), from.at("height"), from.at("fill_empty"), from.at("fill_full")};
}

}  // namespace

const std::vector<std::string>& world_data::maps() {
    static const auto pictures = table().at("minimap_pages").get<std::vector<std::string>>();
    return pictures;
}

engine::point world_data::place_on_map(const std::string& mini) {
    const json& places = table().at("minimap_positions");
    // A pet without a place is reported and gets a default point, so the map can still be drawn.
    if (!places.contains(mini)) {
        engine::report_error("data/minis_world.json: minimap_positions: " + mini + " is missing");
        return {};
    }
    return {places.at(mini).at("x"), places.at(mini).at("y")};
}

const std::vector<book_page>& world_data::pages() {
    // Debug variable and packs are looked at once, at the first call. Later changes to them have
    // no effect on the list.
    static const std::vector<book_page> all = [] {
        std::vector<book_page> made;
        const bool show_all = engine::scenes::variable("debug_show_sub_minis") == true;
        // A page without a pack is in the book regardless; one with a pack needs it to be on,
        // unless all are shown.
        for (const json& from : table().at("achievement_pages"))
            if (show_all || !from.contains("pack") || tavrin_settings.pack(from.at("pack").get<std::string>()))
                made.push_back({from.at("mini_ids"), read_set(from.at("gift_content")),
                                read_shape(from.value("gift_type", "box"))});
        return made;
    }();
    return all;
}

int world_data::page_of(int mini_id) {
    const auto found = std::ranges::find_if(pages(), [mini_id](const book_page& page) {
        return std::ranges::find(page.mini_ids, mini_id) != page.mini_ids.end();
    });
    // Counted among the pages that are in the book, so a left-out page shifts the later ones down
    // by one.
    return found == pages().end() ? 0 : int(found - pages().begin()) + 1;
}

void world_data::place_in_entry(std::string_view part, engine::display_object& object) {
    const json& at = table().at("achievement_group").at(part);
    object.x = at.at("x"), object.y = at.at("y");
    // A part without a scale is set to 1, whatever it had before.
    object.set_scale(at.value("scale", 1.0f));
}
