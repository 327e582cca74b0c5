// What the player has drawn, for the easel and the drawing game. The file "art_drawing_snapshots" lists the number of
// the last picture, and then the file of one that isn't finished, which nobody loses when the game is killed.
#pragma once

#include <string>

#include "engine/display/saved_image.hpp"

class stored_drawing {
public:
    stored_drawing();

    // The newest one, finished or not; null: nothing was drawn yet. What can't be read is set aside.
    engine::saved_image* show(engine::group& in, float size) const;
    bool is_unfinished() const { return !unfinished_.empty(); }

    void keep(engine::display_object& drawing);    // soon, as it is now
    void finish(engine::display_object& drawing);  // it takes the last one's place

private:
    int number_ = 0;                           // of the last one's file; 0: none
    std::string unfinished_;                   // a file; empty: all is finished
};
