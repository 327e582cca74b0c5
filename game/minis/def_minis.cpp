/*
 * Builds the catalogue from its table at the first call of list() and keeps it from then on. Each
 * row is laid over the record "all", which holds what minis have in common, and read() turns the
 * result into a `mini_def`. The id is the place in the list plus one, and find() depends on that.
 */
#include "game/minis/def_minis.hpp"

#include <algorithm>

#include "engine/files.hpp"

namespace {

using engine::json;

const json& table() { return engine::files::data("data/minis.json"); }

mini_def::size size_of(const json& from) { return {from.at("width"), from.at("height")}; }

mini_def read(const json& from, int mini_id) {
    mini_def mini;
    mini.mini_id = mini_id;
    mini.name = from.at("name");
    mini.path = from.at("path");

    const json &egg = from.at("egg"), &glow = from.at("egg_bg");
    mini.egg = egg.at("eggs_dir").get<std::string>() + "egg_" + mini.name + ".png";
    mini.egg_size = size_of(egg);
    mini.incubator_scale = egg.at("incubator_scale");
    // With the common glow, picture and size are fixed and the offsets stay 0; otherwise the
    // mini's name picks the picture.
    const bool plain = glow.value("use_default_egg_img", false);
    mini.egg_bg = glow.at("dir").get<std::string>() + (plain ? "baic" : mini.name) + ".png";
    mini.egg_bg_size = plain ? mini_def::size{78, 85} : size_of(glow);
    if (!plain) mini.egg_bg_x = glow.value("offset_x", 0.0f), mini.egg_bg_y = glow.value("offset_y", 0.0f);
    // The default set in the struct serves as the fallback.
    mini.hatching_duration = from.value("hatching_duration", mini.hatching_duration);

    mini.minimap = size_of(from.at("minimap")), mini.book = size_of(from.at("book"));
    mini.minimap_page_num = from.value("minimap_page_num", mini.minimap_page_num);
    mini.silhouette_name = from.value("silhouette_name", "");

    mini.skin = from.at("skin");
    mini.clip_set = from.value("clip_set", mini.clip_set);
    mini.voice = from.at("voice");
    return mini;
}

}  // namespace

const std::vector<mini_def>& def_minis::list() {
    static const std::vector<mini_def> all = [] {
        std::vector<mini_def> made;
        for (const json& row : table().at("minis")) {
            // A fresh copy for each row, as the patch changes it. Nested objects merge key by key:
            // a row that gives just the egg's width keeps the common height.
            json record = table().at("all");
            record.merge_patch(row);
            // The first row gets 0 + 1 = 1. A row put in between shifts the ids of those after it.
            made.push_back(read(record, int(made.size()) + 1));
        }
        return made;
    }();
    return all;
}

const mini_def* def_minis::find(int mini_id) {
    return mini_id >= 1 && mini_id <= int(list().size()) ? &list()[std::size_t(mini_id - 1)] : nullptr;
}

const std::vector<int>& def_minis::minis_sequence() {
    static const auto ids = table().at("minis_sequence").get<std::vector<int>>();
    return ids;
}

std::string def_minis::get_log_name(int mini_id) {
    const mini_def* mini = find(mini_id);
    if (!mini) return "";
    const auto& sequence = minis_sequence();
    // Counted from 0, hence the 1 added below.
    const auto place = std::ranges::find(sequence, mini_id) - sequence.begin();
    return std::to_string(place + 1) + " " + mini->name;
}
