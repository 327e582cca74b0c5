/*
 * Packs the arguments of a scene change for `scene_switch`, and adds round buttons to the given
 * group or else to the stage.
 */
#include "game/ui/lib_ui.hpp"

#include "engine/stage.hpp"
#include "game/ui/scene_switch.hpp"

void lib_ui::gotoScene_with_loading(std::string scene, std::string effect, double time, bool interstitial_flag,
                                    engine::json params) {
    scene_switch::start({std::move(scene), std::move(effect), time, interstitial_flag, std::move(params)});
}

round_button& lib_ui::new_button(button_params params) {
    // Bound before `params` is moved into the button.
    engine::group& group = params.group ? *params.group : engine::stage();
    return group.add<round_button>(std::move(params));
}

round_button& lib_ui::new_star_button(button_params params) {
    params.icon = "star";
    return new_button(std::move(params));
}
