// The game's own button outside popups: a painted disc that shrinks under the finger, counts a release inside its
// circle, bounces, and then runs its callback or switches to its scene.
#pragma once

#include "game/display/game_object.hpp"
#include "game/frame/hook.hpp"
#include "game/frame/record.hpp"

class round_button;

struct button_pictures {
    std::string active, unactive;
    float width = 53, height = 53;

    RECORD_FIELDS(active, unactive, width, height);
};

struct button_params {
    // how it looks
    std::string icon = {};               // a picture of the buttons folder, on the game's disc
    std::string icon_path = {};          // the same from elsewhere
    std::string icon_fill_path = {};     // a lighter one for `brighten`
    std::optional<button_pictures> def = {};  // two pictures of its own instead
    float width = 53, height = 53, scale = 1, x = 0, y = 0;
    engine::ref<engine::group> group = {};

    // what it does; the owner may change these at any time
    hook<void(round_button&)> callback = {};       // on a completed press, after its bounce …
    bool at_once = false;                          // … or before, and then the next one may come while it bounces
    hook<void(round_button&)> before_bounce = {};  // at the release, before it bounces
    hook<void(bool active)> began_callback = {};   // under the finger; whether it shows as active now
    hook<void()> lose_focus_callback = {};         // the finger has left it
    bool costs = false;                            // what the player has made
    bool touch_once = false, no_bounce = false, no_scale = false, no_touch = false;
    bool is_toggle = false;
    std::string toggle_on_sound = {}, toggle_off_sound = {}, press_sound = {};
    std::string scene = {};              // a press leads there
    engine::json scene_params = engine::json::object();
    bool has_snow = false;

    // What layout files may say.
    RECORD_FIELDS(icon, icon_path, icon_fill_path, def, width, height, scale, touch_once, no_bounce, no_scale,
                  at_once, no_touch, is_toggle, has_snow, toggle_on_sound, toggle_off_sound, press_sound, scene, scene_params);
};

class round_button : public game_object {
public:
    explicit round_button(button_params params);

    button_params params;
    bool special_brightness = false;     // `brighten` shows the lighter icon
    hook<void(round_button&)> leave_room_callback;  // asks before a room is left for the hall
    bool is_in_room = false;

    void disable(bool flag);             // touches pass through; a press that leads to a scene does it, too
    bool disabled() const { return disabled_; }
    void press(bool forced = false, bool no_anim = false);  // as by a finger; forced: also hidden, and silent
    void set_active(bool flag);
    bool is_toggle_active() const { return is_toggle_active_; }
    void bounce_hint();
    void grayscale(bool flag);
    bool grayscaled() const { return grayscaled_; }
    void brighten(bool flag, float intensity = 1);
    bool brightened() const { return brightened_; }
    void snow(bool flag);

    bool on_touch(const engine::touch_event& e);  // for parts that take touches for it
    const char* kind() const override { return "round_button"; }

private:
    void build_pictures();
    void show_active(bool flag);         // only the picture
    std::string icon_file() const;
    void began(const engine::touch_event& e);
    void moved(const engine::touch_event& e);
    void released(const engine::touch_event& e);
    void abandon();
    void complete();

    bool is_toggle_active_ = false, grayscaled_ = false, brightened_ = false;
    bool disabled_ = false, is_pressed_ = false;
    int pressed_at_ = 0;                 // `times_covered` then
};
