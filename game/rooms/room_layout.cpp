#include "game/rooms/room_layout.hpp"

#include <stdexcept>

#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/rooms/screen_number.hpp"

namespace {

// [[points, y], [points, y]]
void read_wall(const engine::json& data, const char* key, wall_line& wall) {
    auto line = data.find(key);
    if (line == data.end()) return;
    const auto ends = line->get<std::array<std::array<float, 2>, 2>>();
    wall = {{ends[0][0], ends[0][1]}, {ends[1][0], ends[1][1]}};
}

// What belongs to a season is there only while its pack is on.
bool out_of_season(const item_placement& placement) {
    const std::string pack = placement.data.value("item_pack", "");
    return !pack.empty() && !tavrin_settings.pack(pack);
}

// `reading` names what is being read, for the author who has made a mistake in it.
void read(const engine::json& data, room_layout& layout, std::string& reading) {
    layout.room_max_x = data.at("room_max_x");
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
    if (auto door = data.find("entrance"); door != data.end())
        layout.entrance = {door->at("x"), door->at("y"), door->at("direction")};
    if (auto visit = data.find("first_visit"); visit != data.end()) {
        layout.first_visit.view = visit->at("view");
        for (const engine::json& guest : visit->at("guests"))
            layout.first_visit.guests.push_back({guest.at("id"), guest.at("chair"), guest.at("waves_after")});
    }
    for (const engine::json& entry : data.at("room_items_def")) {
        reading = entry.value("name", "an item without a name");
        layout.room_items_def.push_back(entry);
    }
    std::erase_if(layout.room_items_def, out_of_season);
}

}  // namespace

room_layout room_layout::of(std::string_view room_name) {
    room_layout layout;
    layout.room_name = room_name;
    layout.scene_name = "scene_" + layout.room_name;
    const std::string file = "data/rooms/" + layout.room_name + "/layout.json";
    std::string reading = "the room";
    try {
        read(engine::files::data(file), layout, reading);
    } catch (const engine::json::exception& mistake) {
        throw std::runtime_error(file + ", " + reading + ": " + mistake.what());
    }
    return layout;
}

const std::vector<std::string>& room_layout::rooms() {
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
