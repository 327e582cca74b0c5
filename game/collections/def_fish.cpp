/*
 * Reads the fish table once, on first use, and keeps it unchanged for the whole run, so pointers
 * from find() stay valid.
 */
#include "game/collections/def_fish.hpp"

#include <regex>

#include "engine/files.hpp"

using engine::json;

namespace {

// "#" in a picture's name stands for the fish's number.
json with_number(const json& row, const std::string& number) {
    return json::parse(std::regex_replace(row.dump(), std::regex("#"), number));
}

std::vector<fish_def> read() {
    const json& table = engine::files::data("data/fish.json");
    std::vector<fish_def> made;
    for (const json& row : table.at("fish")) {
        json whole = table.at("all");
        // The row's own fields win over the shared ones in "all"; a null in the row removes the
        // shared field.
        whole.merge_patch(row);
        if (const json sheet = whole.value("sprite", json()); sheet.is_string())
            whole["sprite"] = {{"image", std::string(sheet) + ".png"}, {"sprite_data", std::string(sheet) + ".json"}};
        fish_def& fish = made.emplace_back();
        // The fish is already in the list, so the list's size is its number, counted from 1.
        record::read(fish, with_number(whole, std::to_string(made.size())));
    }
    return made;
}

}  // namespace

const std::vector<fish_def>& def_fish::list() {
    static const std::vector<fish_def> all = read();
    return all;
}

const fish_def* def_fish::find(int fish) {
    return fish >= 1 && fish <= int(list().size()) ? &list()[std::size_t(fish - 1)] : nullptr;
}
