// One popup: a frame round a column of centred things. Its row in "data/popups.json" says what stands there: title,
// picture, text, buttons; a kind adds in its builder what a table can't say.
#pragma once

#include "game/display/game_object.hpp"
#include "game/frame/record.hpp"
#include "game/frame/services/popups.hpp"
#include "game/popups/popup_button.hpp"
#include "game/popups/popup_looks.hpp"

struct popup_def {
    float width = 240;                        // of the frame
    std::string title = {}, text = {};        // "key/group" of the texts
    std::string text_without_videos = {};     // when that one speaks of videos
    engine::json icon = {}, christmas_icon = {};  // an image_def; outline, ignore_holes. The opener's own comes first
    bool coin_counter = false;                // in the corner of the screen
    std::vector<std::string> buttons = {};    // by their names in the table of buttons
    float gap = 8;                            // from the middle to a button beside it
    std::string scene = {};                   // where button_home leads
    bool upper_case = false;                  // of the title
    std::string close_button = "button_close_popup";  // what the cross does, and so a tap outside; empty: no cross
    bool closes_outside = true;               // by a tap on the darkness
    std::string open_sound = "settings_win_show";

    RECORD_FIELDS(width, title, text, text_without_videos, coin_counter, icon, christmas_icon, buttons, gap, scene,
                  close_button, closes_outside, upper_case, open_sound);
};

class popup : public game_object {
public:
    popup(std::string kind, popup_def def, services::popup_params params);

    const std::string popup_kind;
    popup_def def;
    services::popup_params params;
    engine::group& content;

    // What a builder may set before the popup is laid out.
    std::string value;                        // takes the place of "%s" in the texts
    std::function<void()> add_picture;        // instead of the icon
    std::function<void()> add_details;        // between the text and the buttons
    std::function<void()> on_create;          // the frame has its size
    std::function<void()> on_show;            // the opening has ended
    std::function<void()> instead;            // when it has nothing to show
    bool back_button_disabled = false;

    void lay_out();
    popup_button* close_button() const { return item<popup_button>("button_close"); }
    void check_video_button(bool ready);      // grey while no video is ready; it can be pressed all the same

    // The column: each puts something below what is there.
    void skip(float points) { y_ += points; }
    float line() const { return y_; }
    void place(engine::display_object& object);
    engine::display_object& add_icon(const engine::json& icon);
    bool outline_icon(const engine::json& icon);  // if it asks for that
    void add_words(std::string_view name, std::string words, const popup_looks::look& look);  // in lines that fit
    void add_row(const std::vector<engine::display_object*>& things);  // side by side

    engine::display_object& add_shine();      // turns behind what comes next
    popup_button& add_button(const std::string& in_table);
    button_press press_of(std::string name) const;
    engine::point frame_size() const { return {def.width, height_}; }

    const char* kind() const override { return "popup"; }

private:
    void add_heading();
    void add_buttons();
    void add_frame();
    void listen_to_videos();

    float y_ = 0, height_ = 0;
};

// "title/settings" in the player's language.
std::string popup_text(std::string_view key_and_group, const std::string& value = {});
