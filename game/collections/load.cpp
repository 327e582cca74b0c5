#include "game/collections/load.hpp"

#include "engine/scenes.hpp"
#include "game/collections/album/album_scene.hpp"

void collections::load() {
    engine::scenes::define("scene_album", [] { return std::make_unique<album_scene>(); });
}
