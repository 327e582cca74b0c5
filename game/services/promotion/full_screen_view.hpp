// A view over everything on screen, from the middle of which its coordinates count. It fades in and out, lets no touch
// through, and has the back key to itself.
#pragma once

#include "game/display/game_object.hpp"

class full_screen_view : public game_object {
public:
    void close();                        // fades out and ends
    const char* kind() const override { return "full_screen_view"; }

protected:
    explicit full_screen_view(const char* name);
    void fade_in();                      // touches are answered from its end on
    void add_cross(std::function<void()> action);  // a button in the upper right corner
    virtual void on_back() { close(); }

    bool enabled = false;
    const engine::box area;              // of the play area
};
