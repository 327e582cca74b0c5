/*
 * Turns a room's layout.json into a room_layout and lists the rooms that have such a file. `of`
 * runs three readers in turn over the same record, and each fills fields of its own. A JSON error
 * ends only the reader in which it occurs, so what was read before it stays and the next reader
 * still runs. Items whose pack is off are kept by name alone, apart from those to build.
 */
#include "game/rooms/room_layout.hpp"

#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/rooms/screen_number.hpp"

namespace {

// [[points, y], [points, y]]
void read_wall(const engine::json& data, const char* key, wall_line& wall) {
    // Without the key the wall keeps its default. Otherwise [[24, 165], [12, 340]] gives far =
    // (24, 165) and near = (12, 340); another shape throws and ends read_room there.
    auto line = data.find(key);
    if (line == data.end()) return;
    const auto ends = line->get<std::array<std::array<float, 2>, 2>>();
    wall = {{ends[0][0], ends[0][1]}, {ends[1][0], ends[1][1]}};
}

// What belongs to a season is there only while its pack is on.
bool out_of_season(const item_placement& placement) {
    // An item that names no pack yields "" here and belongs to every season.
    const std::string pack = placement.data.value("item_pack", "");
    return !pack.empty() && !tavrin_settings.pack(pack);
}

void read_room(const engine::json& data, room_layout& layout) {
    layout.room_max_x = data.value("room_max_x", 1136.0f);
    layout.floor_offset = data.value("floor_offset", 0.0f);
    if (data.contains("force_room_position")) layout.force_room_position = screen_number(data, "force_room_position");
    if (data.contains("default_room_position"))
        layout.default_room_position = screen_number(data, "default_room_position");
    read_wall(data, "left_wall", layout.left_wall);
    read_wall(data, "right_wall", layout.right_wall);
    layout.ambient_music = data.value("ambient_music", "");
    layout.background_music = data.value("background_music", "");
    layout.is_home = data.value("is_home", false);
    layout.is_lesson = data.value("is_lesson", false);
}

void read_visitors(const engine::json& data, room_layout& layout) {
    // The record is complete before it is assigned, so a missing key leaves direction at 0, which
    // means no entrance.
    if (auto door = data.find("entrance"); door != data.end())
        layout.entrance = {door->at("x"), door->at("y"), door->at("direction")};
    if (auto visit = data.find("first_visit"); visit != data.end()) {
        layout.first_visit.view = visit->at("view");
        for (const engine::json& guest : visit->at("guests"))
            layout.first_visit.guests.push_back({guest.at("id"), guest.at("chair"), guest.at("waves_after")});
    }
}

void read_items(const engine::json& data, room_layout& layout) {
    // Keeps the order of the file, on which parents standing before their contents depends. A
    // malformed placement ends the loop: those before it stay listed, those after it are not read.
    for (const item_placement placement : data.at("room_items_def"))
        if (out_of_season(placement)) layout.out_of_season.push_back(placement.name);
        else layout.room_items_def.push_back(placement);
}

}  // namespace

room_layout room_layout::of(std::string_view room_name) {
    room_layout layout;
    layout.room_name = room_name;
    layout.scene_name = "scene_" + layout.room_name;
    const std::string file = "data/rooms/" + layout.room_name + "/layout.json";
    for (auto read : {read_room, read_visitors, read_items}) {
        try {
            read(engine::files::data(file), layout);
        } catch (const engine::json::exception& mistake) {
            engine::report_error(file + ": " + mistake.what());  // the rest of the room stands all the same
        }
    }
    return layout;
}

const std::vector<std::string>& room_layout::rooms() {
    // Filled at the first call; folders that appear later are not noticed until the next start.
    static const std::vector<std::string> names = [] {
        using engine::files::folder;
        std::vector<std::string> found = engine::files::list(folder::resources, "data/rooms");
        std::erase_if(found, [](const std::string& name) {
            return !engine::files::exists(folder::resources, "data/rooms/" + name + "/layout.json");
        });
        return found;
    }();
    return names;
}
