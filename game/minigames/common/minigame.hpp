// The root of a small game: everything that is seen and heard during one visit belongs to it.
// A game derives from it and builds itself in its constructor; its scene tells it what happens around it.
#pragma once

#include "game/display/game_object.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/ui/round_button.hpp"

struct leave_button_params {
    std::string name = "back_button", icon = "backward";  // or "home_button", "done"
    std::string room;                     // the scene that it leads to
    std::function<void()> leaving = {};   // saves and hands over the reward, before that scene is built
};

class minigame : public game_object {
public:
    virtual void shown() {}               // the loading picture makes way
    virtual void on_application_event(std::string_view /*kind*/) {}  // "suspend", "resume"
    virtual void on_back_key();           // presses the way out while that can be seen
    virtual bool hides_ui() const { return true; }  // has no use for the rooms' buttons

    // The length of a visit is logged under this name; empty: this visit doesn't count.
    virtual std::string play_time_key() const = 0;

    const char* kind() const override { return "minigame"; }

protected:
    round_button& add_leave_button(engine::group& layer, leave_button_params params);  // in the upper left corner
    void leave_at_once();                                                              // by that button

    // The room's item finds it when the room is built, and fills the coins' bar by that fraction. Whoever tells it while
    // it grows loses nothing when the game ends in the middle: only what is new since the last time is handed over.
    void hand_over_reward(const game_reward& reward, double fraction, double most);

private:
    double handed_over_ = 0;              // in this visit
};
