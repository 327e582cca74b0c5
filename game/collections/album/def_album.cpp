#include "game/collections/album/def_album.hpp"

#include <map>

#include "engine/files.hpp"
#include "game/frame/utils/helpers.hpp"

namespace album {

using engine::json;

namespace {

const json& table() { return engine::files::data("data/album.json"); }

template <class Read>
auto read_list(const char* name, Read read) {
    std::vector<decltype(read(table()))> made;
    for (const json& row : table().at(name)) made.push_back(read(row));
    return made;
}

}  // namespace

const album_character& character(int c_id) {
    static const auto all = read_list("characters", [](const json& row) {
        return album_character{row.at("name"),     row.at("image"),      row.at("card_icon"),
                               row.at("bg_id"),    row.at("sound_id"),   row.at("sort_index"),
                               utils::rgb2lua(row.at("bg_color"))};
    });
    return all.at(std::size_t(c_id - 1));
}

const piece_shape& shape(int t_id) {
    static const auto all = read_list("pieces", [](const json& row) {
        return piece_shape{row.at("width"), row.at("height"), row.at("x"), row.at("y")};
    });
    return all.at(std::size_t(t_id - 1));
}

engine::point page_size() {
    const json& page = table().at("page");
    return {page.at("width"), page.at("height")};
}

std::string page_picture(int c_id, int p_id) {
    return pictures + "pages/" + character(c_id).name + std::to_string(p_id) + ".png";
}

const tab_background* background(const std::string& key) {
    static const auto all = [] {
        std::map<std::string, tab_background> made;
        const auto picture = [](const json& row, const char* key) {
            return row.contains(key) ? pictures + "backgrounds/" + row.at(key).get<std::string>() : "";
        };
        for (const auto& [name, row] : table().at("tab_backgrounds").items())
            made[name] = {picture(row, "fill"), picture(row, "gradient")};
        return made;
    }();
    const auto found = all.find(key);
    return found == all.end() ? nullptr : &found->second;
}

const std::vector<packet_kind>& packet_kinds() {
    static const auto all = read_list("packets", [](const json& row) {
        const std::string name = row.at("name"), kind = name.substr(name.find('_'));
        return packet_kind{name, "button" + kind, row.at("cards"), row.at("x"), row.at("y")};
    });
    return all;
}

const std::vector<aquarium_place>& aquarium_places() {
    static const auto all = read_list("aquarium_places", [](const json& row) {
        return aquarium_place{row.at("x"), row.at("y"), row.value("mirrored", false), row.value("is_eel", false)};
    });
    return all;
}

}  // namespace album
