// A mini in its incubator as the room sees it: it follows things with its eyes and eats what it likes.
// game/minis brings it to life; an incubator's `get_mini` hook answers it.
#pragma once

#include "game/display/game_object.hpp"

class room_item;

class mini_character : public game_object {
public:
    using game_object::game_object;

    engine::point mouth_pos;
    std::string needed_need;              // "food", "beauty", "toy", "medical" or none
    bool playing_with_toy = false, egg_hatched = false, follow_eyes = false;
    bool checked_for_food = false, mini_doesnt_want_this_food = false;  // decided once for each approach

    virtual void open_mouth(bool open, bool remember = false, bool restore = false) = 0;
    virtual void set_animation(std::string_view family, bool loop = false) = 0;
    virtual void start_chewing(room_item& food) = 0;
    virtual void empty_paws() = 0;        // at once: what it holds goes back into the room
    virtual void set_eyes_target(engine::display_object* target) = 0;
    virtual void set_follow_eyes(bool on) = 0;
};
