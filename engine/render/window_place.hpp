// Where the window comes up: as the player left it, if a screen still has room for it there. Else, and the first time, in
// the middle of a screen, as large as it fits with some air around it.
#pragma once

#include <SDL_rect.h>

#include <vector>

namespace engine::window {

struct place {
    SDL_Rect at{};             // while it isn't the full screen
    bool full_screen = false;
};

// Once the displays are known; the last time's is kept among the caches.
place find_place(bool full_screen);
void keep_place(const place& left);

float shape_for(int width, int height);  // width / height of the picture that fills most of such a window

struct desktop {
    SDL_Rect whole, free;      // free: without panels
};
SDL_Rect next_place(const place& last, const std::vector<desktop>& screens);

}  // namespace engine::window
