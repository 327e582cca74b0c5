/*
 * Builds a hero from the shared animal files, dresses it by its number and passes the end of each
 * clip round on to two hooks. Time reaches the skeleton only through the two update methods. After
 * `destroy` these and the skin methods do nothing.
 */
#include "game/display/lib_spine.hpp"

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/debug_log.hpp"

hero_skeleton::hero_skeleton(int animal) : current_animal(animal) {
    const auto reader = skeleton_files::reader(dirs_def::spine + "animal_atlas");
    auto data = skeleton_files::read_skeleton(*reader, dirs_def::spine + "animal_skeleton");
    skeleton = drawn_skeleton::make(std::move(data), add_layer("character"));
    skeleton->x_scale = skeleton->y_scale = -1;
    // A clip called "run" is looked for in "animations/anim_run.json" below the spine folder. The
    // reader is handed over, so it lives on with the loader.
    skeleton_files::read_clips_from(*skeleton, reader, dirs_def::spine + "animations/anim_");
    state = skeleton->state;
    state->on_complete = [this](skeletal::track_entry& entry) {
        // The hook with the track is called before the one without.
        on_anim_complete(entry.track, entry.clip->name);
        onComplete(entry.clip->name);
    };
    set_skin("animal_" + std::to_string(current_animal));
}

void hero_skeleton::set_skin(std::string_view name, bool no_pose) {
    if (skeleton) skeleton->set_skin(name, no_pose);
}

void hero_skeleton::remove_skin(std::string_view name) {
    if (skeleton) skeleton->remove_skin(name);
}

void hero_skeleton::update(float dt) {
    if (skeleton) skeleton->update(dt);
}

void hero_skeleton::update_without_transform(float dt) {
    if (skeleton) skeleton->update_without_transform(dt);
}

void hero_skeleton::destroy() {
    utils::print_debug("LIB_CHARACTER", "destroying animal character");
    game_object::destroy();
    skeleton = nullptr, state = nullptr;
}

hero_skeleton& lib_spine::new_character(int animal) { return engine::create<hero_skeleton>(animal); }
