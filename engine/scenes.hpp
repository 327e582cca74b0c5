// The scene manager: scenes by name, one current, others loaded but not shown, overlays above it.
// Scene variables are named values that outlive the scenes.
// Every call goes out as the global event "scene" {scene, phase}: "goto", "load", "destroy", "will_show", "did_show".
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/display/display_object.hpp"
#include "engine/events.hpp"

namespace engine {

enum class scene_phase { will, did };

class scene : public mortal {
public:
    std::string name;
    ref<group> view;                                 // in the stage's scene layer, below everything else

    // A scene that builds itself in steps sets the flag in `create` and calls one of the hooks once: after its last
    // step, or when a step has failed.
    bool will_run_on_loaded_calback = false;
    std::function<void()> on_loaded_calback, on_failed;

    virtual void create(const json& params) = 0;     // into `view`
    virtual void show(scene_phase) {}
    virtual void hide(scene_phase) {}
    virtual void destroy() {}                        // before its view leaves the stage
};

struct overlay_options {
    bool modal = true;                               // touches don't reach the scene below
    std::string effect = "fromTop";                  // fromTop, slideUp, crossFade or none; the same for scenes
    double time = 400;
    json params = json::object();
};

namespace scenes {
void define(std::string_view name, std::function<std::unique_ptr<scene>()> make);
bool defined(std::string_view name);

scene* load(std::string_view name, const json& params = json::object());  // without showing it; null: can't be loaded
bool go_to(std::string_view name, std::string_view effect = "none", double ms = 0, const json& params = json::object());
void remove(std::string_view name);                  // destroys it; one that is shown is hidden first
void remove_all();                                   // with the variables; the game closes
scene* find(std::string_view name);

std::string current();                               // "" before the first
std::string previous();

// One at a time; it is removed once it is hidden.
void show_overlay(std::string_view name, overlay_options options = {});
void hide_overlay(std::string_view effect = "fromTop", double ms = 400);
std::string overlay();

void set_variable(std::string_view name, json value);  // null clears it
json variable(std::string_view name);
const json& variables();
}  // namespace scenes

}  // namespace engine
