// One change of scene, and the loading screen that hides it: the room that is left is saved, the next scene is built,
// and when that is ready it is shown. A newer switch takes the place of one that hasn't shown its scene yet.
#pragma once

#include "game/ui/lib_loading_screen.hpp"

struct scene_target {
    std::string scene;
    std::string effect;
    double time = 250;                   // ms, when there is nothing to hide behind the loading screen
    bool interstitial_flag = false;      // an ad may come with the change
    engine::json params = engine::json::object();
};

class scene_switch : public loading_screen {
public:
    static void start(scene_target target);
    explicit scene_switch(scene_target target);
    void destroy() override;
    const char* kind() const override { return "scene_switch"; }

private:
    void begin();
    void load();
    void loaded();
    void show();
    void arrive();
    void give_up();

    scene_target target_;
    std::string loading_;                // what is being built and not shown yet: the target, or "scene_restart"
    double load_start_ = 0;
};

bool is_scene_changing();                // until the loading screen is gone
