/*
 * Keeps each scene's traits by name beside the engine's own registry, so that they can be asked
 * for before the scene is made.
 */
#include "game/frame/game_scene.hpp"

#include <map>

static auto& all_traits() {
    static std::map<std::string, scene_traits, std::less<>> all;
    return all;
}

void game_scenes::define(std::string_view name, scene_traits traits,
                         std::function<std::unique_ptr<engine::scene>()> make) {
    all_traits().insert_or_assign(std::string(name), traits);
    engine::scenes::define(name, std::move(make));
}

// A name that was never defined gets the defaults: a `screen` without music.
const scene_traits& game_scenes::traits(std::string_view name) {
    static const scene_traits none;
    const auto found = all_traits().find(name);
    return found == all_traits().end() ? none : found->second;
}
