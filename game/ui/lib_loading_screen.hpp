// Covers the whole display while a scene is built: a picture and, for rooms, a bar that the builders move by the global
// event "loading_progress" {time, progress}. It swallows every touch and fades away when its owner is done.
#pragma once

#include "game/display/game_object.hpp"

struct loading_options {
    bool show_progress = false;
    bool keep_in_front = false;          // comes back to the front when "interface_created" tells of the buttons
    float start_progress = 0;            // the part of the bar that counts as empty
    std::function<void()> callback = {}; // once it has faded out and is gone
};

class loading_screen : public game_object {
public:
    explicit loading_screen(loading_options options = {});
    void fade_in(std::function<void()> then);  // from its present alpha
    void fade_out();

private:
    void new_progress();

    loading_options options_;
};

namespace lib_loading_screen {
loading_screen& new_loading(loading_options options = {});  // on top of everything

// Whatever a scene shows of its own accord at its start waits here until it can be seen; without a picture it runs at once.
void when_gone(engine::mortal& owner, std::function<void()> show);
}

namespace lib_loading {
game_object& new_loading_dots();         // a small wheel for lists that load
}
