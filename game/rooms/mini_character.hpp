// A mini in its incubator as the room sees it: it follows things with its eyes and eats what it likes.
// game/minis brings it to life.
#pragma once

#include "game/rooms/room_item.hpp"

class mini_character : public game_object {
public:
    using game_object::game_object;

    engine::point mouth_pos;
    std::string needed_need;              // "food", "beauty", "toy", "medical" or none
    bool playing_with_toy = false, egg_hatched = false, follow_eyes = false;
    bool checked_for_food = false, mini_doesnt_want_this_food = false;  // decided once for each approach

    hook<bool()> is_mini_finished;        // it has grown up
    hook<void(engine::point at, bool released)> smell;  // food, in content coordinates; the ill refuse it

    virtual void open_mouth(bool open, bool remember = false, bool restore = false) = 0;
    virtual void set_animation(std::string_view family, bool loop = false) = 0;
    virtual void start_chewing(room_item& food) = 0;
    virtual void set_eyes_target(engine::display_object* target) = 0;
    virtual void set_follow_eyes(bool on) = 0;
};

// Who lives in an incubator; null: nobody.
inline mini_character* mini_in(const room_item& incubator) { return incubator.item<mini_character>("char"); }
