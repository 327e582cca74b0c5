// The root of the display and the shape of the screen. The device's visible area holds loading screen and black bars,
// the play area in it (at most 704 x 360 points) everything else.
#pragma once

#include "engine/display/display_object.hpp"

namespace engine {

constexpr float content_width = 480, content_height = 320;

struct insets {
    float left = 0, top = 0, right = 0, bottom = 0;
};

namespace screen {
box visible_area();                 // content coordinates: x_min is 0 or less
box play_area();                    // the same, at most 704 x 360, centred
insets safe_area();                 // what notches and rounded corners take from the play area
float pixels_per_point();
bool high_resolution();             // of what servers have in two sizes, the larger one: "kite-hd.png"
}  // namespace screen

group& stage();

// Makes an object on top of everything; callers usually insert it elsewhere.
template <class T, class... A>
T& create(A&&... arguments) {
    return stage().add<T>(std::forward<A>(arguments)...);
}

}  // namespace engine
