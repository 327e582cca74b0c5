#include "game/collections/def_fish.hpp"

#include "engine/files.hpp"

using engine::json;

namespace {

// "#" in a picture's name stands for the fish's number.
void fill_in_number(std::string& name, const std::string& number) {
    for (auto at = name.find('#'); at != name.npos; at = name.find('#', at)) name.replace(at, 1, number);
}

std::vector<fish_def> read() {
    const json& table = engine::files::data("data/fish.json");
    std::vector<fish_def> made;
    for (const json& row : table.at("fish")) {
        json whole = table.at("all");
        whole.merge_patch(row);
        fish_def& fish = made.emplace_back();
        record::read(fish, whole);
        for (auto* name : {&fish.sprite, &fish.album_icon_big.image, &fish.album_icon_small.image})
            fill_in_number(*name, std::to_string(made.size()));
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
