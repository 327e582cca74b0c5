// A plain hero: the heroes' shared skeleton in one animal's skin, to which further skins are added. Clips are read
// when they are first played. Its owner calls `update`; by itself it stands still.
#pragma once

#include <string>
#include <string_view>

#include "game/display/game_object.hpp"
#include "game/display/skeleton_files.hpp"
#include "game/frame/hook.hpp"

class hero_skeleton : public game_object {
public:
    explicit hero_skeleton(int animal);

    const int current_animal;
    std::shared_ptr<drawn_skeleton> skeleton;   // until `destroy`
    std::shared_ptr<skeletal::animation_state> state;

    hook<void(int track, const std::string& name)> on_anim_complete;
    hook<void(const std::string& name)> onComplete;

    void set_skin(std::string_view name, bool no_pose = false);
    void remove_skin(std::string_view name);
    void update(float dt);                    // seconds
    void update_without_transform(float dt);
    void destroy() override;

    const char* kind() const override { return "hero_skeleton"; }
};

namespace lib_spine {
hero_skeleton& new_character(int animal = 1);  // on top of the stage
}
