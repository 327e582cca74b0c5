// A game object that is one animated skeleton: it runs by itself while it is on screen, tells what its clips do,
// and can play a sound for each event of theirs.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/display/game_object.hpp"
#include "game/display/skeleton_files.hpp"
#include "game/frame/hook.hpp"

struct spine_object_params {
    std::string json_filename, atlas_filename;  // the skeleton's and the atlas's path in the resources
    float spine_scale = 0.25f;
    double spine_speed = 1000;                  // ms of the game for a second of a clip
    std::vector<std::string> skin = {};         // several are combined
    float x = 0, y = 0;
    engine::ref<engine::group> group = {};      // where it goes
    bool autocreate = false, autostart = false;
    bool play_event_sounds = false;
    bool skip_off_screen_check = false;         // runs off screen as well
    std::string animations_event_name = {};     // a global event {track, name, loop} that plays a clip
};

struct spine_event {
    std::string_view phase;                     // "onStart", "onEnd", "onComplete" or "onEvent"
    int trackIndex = 0;
    const skeletal::event* raw_event = nullptr; // of "onEvent": its name and values
};

class spine_object : public game_object {
public:
    explicit spine_object(spine_object_params params);

    const spine_object_params params;
    std::shared_ptr<drawn_skeleton> skeleton;     // from `create` until `destroy`
    std::shared_ptr<skeletal::animation_state> state;
    float orig_x = 0, orig_y = 0;
    std::string skin_name;
    bool debug_mode = false;                    // shows each event of a clip on screen

    hook<void()> on_create, on_enterFrame, on_set_skin;
    hook<void(bool flag)> on_start;
    hook<void(const spine_event&)> on_spine_event;
    hook<bool()> play_spine_event_sound_condition = [] { return true; };

    void create();
    void destroy() override;
    void start(bool flag);
    void enterFrame();
    void set_offscreen_check(bool flag) { offscreen_check_ = flag; }
    void start_animation_listener(bool flag);

    struct animation_data {
        std::string anim_name;
        double duration, time;                  // seconds
    };
    std::optional<animation_data> get_animation_data(int track = 0) const;
    void set_animation_timescale(float scale = 1, std::optional<int> track = {});
    void setAnimationByName(int track, std::string_view name, bool loop = false);
    void addAnimationByName(int track, std::string_view name, bool loop = false, float delay = 0);
    void setToSetupPose();

    std::shared_ptr<skeletal::skin> attach_skin(std::string_view name, std::shared_ptr<skeletal::skin> skin = {});
    void set_skin();
    void set_skin(const std::string& name);
    void set_skin(const std::vector<std::string>& names);  // combined; later ones cover earlier ones

    // In debug mode: lets a text rise on the screen, the name of a clip at a place of its own.
    void display_event(const std::string& text, float x = 240, double delay = 0, bool names_clip = false) const;

    const char* kind() const override { return "spine_object"; }

private:
    bool is_off_screen() const;
    void listen_to_state();

    bool offscreen_check_;
    std::optional<double> last_time_;           // seconds of clip time
};

namespace lib_object_spine {
spine_object& new_spine_object(const spine_object_params& params);
}
