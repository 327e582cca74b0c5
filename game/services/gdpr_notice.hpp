// A dark strip with some lines of text, at the bottom of the screen between the buttons in its corners. A touch leads to
// the privacy policy, past the parental gate; a cross closes it.
#pragma once

#include <string>

#include "game/display/game_object.hpp"

struct gdpr_notice_params {
    std::string text;                // its lines are parted by a backslash and an "n"
    double close_time = 0;           // ms until it closes by itself; 0: never
    float y = 0;                     // points above the bottom of the screen
    std::string privacy_address;
    std::function<void()> on_shown = {};
};

class gdpr_notice : public game_object {
public:
    explicit gdpr_notice(gdpr_notice_params params);
    void close();

private:
    void take_place();
    void add_text(float width, float height);
    void add_close_button(float width, float height);
    void ask_for_policy() const;

    gdpr_notice_params params_;
    std::vector<std::string> lines_;
    bool clicked_ = false;
};
