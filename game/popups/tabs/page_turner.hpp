// Turns the pages of a tab: by two arrows, by a dot for each page, and by a swipe over the page. After the last page
// comes the first one.
#pragma once

#include "game/display/game_object.hpp"
#include "game/frame/hook.hpp"

struct page_turner_params {
    int pages = 1;
    float arrows_x = 0;                    // of the right one; the left one mirrors it
    float dots_y = 0;                      // from the arrows
};

class page_turner : public game_object {
public:
    explicit page_turner(page_turner_params params);
    void hear_swipes(engine::group& below);  // a layer under the page: what the page takes is no swipe
    hook<void(const engine::touch_event&)> on_tap;  // there

    int page = 1;
    hook<void(int direction)> on_turn;     // `page` is the new one, which comes from the right (1) or the left (-1)
    void turn_to(int page, int direction);
    void show(int page);                   // says that this one is open

    bool is_busy() const { return busy_; } // a button still bounces

    const char* kind() const override { return "page_turner"; }

private:
    void add_arrow(int direction);
    void add_dot(int page);
    void press(game_object& button, std::function<void()> then);

    page_turner_params params_;
    bool busy_ = false;
};
