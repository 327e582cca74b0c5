#include "game/rooms/clothes.hpp"

#include <algorithm>

#include "engine/files.hpp"

const clothes clothes::all[3] = {
    {"dress", "dresses", &hero_character::current_dress, &hero_character::set_dress, &hero_character::set_dress_anim},
    {"hat", "hats", &hero_character::current_hat, &hero_character::set_hat, &hero_character::set_hat_anim},
    {"glasses", "glasses", &hero_character::current_glasses, &hero_character::set_glasses,
     &hero_character::set_glasses_anim},
};

const clothes& clothes::of(std::string_view kind) {
    const auto* found = std::ranges::find(all, kind, &clothes::kind);
    return found == std::end(all) ? all[0] : *found;
}

std::string clothes::picture(int id) const {
    const std::string path = "images/clothes/" + std::string(kind) + "_" + std::to_string(id) + ".png";
    return engine::files::data("pictures.json").at("pictures").contains(path) ? path : "";
}
