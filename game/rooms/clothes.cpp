#include "game/rooms/clothes.hpp"

#include <algorithm>

#include "engine/files.hpp"

const clothes clothes::all[3] = {
    {"dress", "dresses", &hero_character::current_dress, &hero_character::set_dress, &hero_character::set_dress_anim},
    {"hat", "hats", &hero_character::current_hat, &hero_character::set_hat, &hero_character::set_hat_anim},
    {"glasses", "glasses", &hero_character::current_glasses, &hero_character::set_glasses, &hero_character::set_glasses_anim},
};

const clothes& clothes::of(std::string_view kind) {
    const auto* found = std::ranges::find(all, kind, &clothes::kind);
    return found == std::end(all) ? all[0] : *found;
}

std::optional<image_def> clothes::picture(int id) const {
    const std::string name = std::string(kind) + "_" + std::to_string(id);
    for (const engine::json& piece : engine::files::data("data/parts.json").at("rooms/wardrobe/garments"))
        if (piece["name"] == name) return piece.get<image_def>();
    return {};
}
