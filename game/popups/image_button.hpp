// The general button of rooms, album, shops and settings: a face of one picture or of three slices, a label with icons
// beside it, a badge behind it. It can be a switch, and its label can count down to a moment.
#pragma once

#include <cstdint>

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"

struct button_face {
    std::string image = {};                                // one picture, or …
    std::optional<image_def> left = {}, middle = {}, right = {};  // … three; without a right one the left is mirrored
    bool empty() const { return image.empty() && !left; }
};

struct button_label {
    float x_offset = 0, y_offset = 0, max_width = 0, max_height = 0, anchor_x = 0.5f, anchor_y = 0.5f;
    engine::text_align align = engine::text_align::centre;
    bool shadow = false;
    float shadow_x = 0, shadow_y = 1;
    std::string align_icon = {};           // "left": the label stands left of the icon; "right": right of it
    float icon_spacing = 3;
    std::int64_t end_time = 0;             // seconds since 1970: it counts down to it
    bool show_seconds = false;             // minutes and seconds instead of hours and minutes
};

struct button_colours {
    engine::colour normal = {};
    std::optional<engine::colour> over = {};
};

struct image_button_params {
    button_face defaultFile = {}, overFile = {};           // `overFile`: pressed, or switched on
    float width = 0, height = 0, min_width = 0;
    std::optional<std::string> label = {};
    button_label label_params = {};
    std::string font = {};
    float fontSize = 12;
    button_colours labelColor = {}, shadowColor = {{0, 0, 0}};
    std::vector<image_def> default_icon = {}, over_icon = {}, ad_icon = {};
    bool is_toggle = false, state = false, no_touch = false;
    float x = 0, y = 0;
    std::string name = {};
    engine::json data = {};

    // Handlers see the button as the touch left it. `onEvent` hears all phases, unless press or release has one.
    engine::callback<void(const engine::touch_event&)> onPress = {}, onMove = {}, onRelease = {}, onEvent = {};

    std::string kind = {}, id = {};        // of the countdown's event
    engine::callback<void()> time_ended_callback = {};
};

class image_button : public game_object {
public:
    explicit image_button(image_button_params params);

    image_button_params params;
    std::string label;                     // as it is shown

    void set_label(std::string text);
    void set_state(bool over);
    void setEnabled(bool flag);            // a disabled one lets touches through
    void set_toggle_state(bool state);
    bool get_toggle_state() const { return toggle_state_; }
    void align(float width = 0);           // of the middle slice
    const char* kind() const override { return "image_button"; }

private:
    // The normal or the pressed look, a layer of its own; its items' names begin with `name`.
    struct look {
        std::string name;
        engine::group* layer;
        engine::text *label = nullptr, *shadow = nullptr;
        engine::display_object* icon = nullptr;
    };
    look create_look(const std::string& name, const button_face& face, const std::vector<image_def>& icons, bool over);
    void create_face(look& of, const button_face& face);
    void create_label(look& of, bool over);
    void add_icons(engine::group& to, const std::string& name, const std::vector<image_def>& icons);
    void align_icon(look& of);
    void count_down();
    bool on_touch(const engine::touch_event& e);

    look looks_[2];
    bool is_enabled_ = true, toggle_state_ = false;
};

namespace lib_popups {
image_button& new_button(engine::group& in, image_button_params params);
}
