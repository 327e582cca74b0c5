// Turns the pages of a tab, by two arrows and by a dot for each page. After the last page comes the first one.
#pragma once

#include "game/display/game_object.hpp"
#include "game/frame/hook.hpp"

struct page_turner_params {
    int pages = 1;
    float arrows_x = 0;                    // of the right one; the left one mirrors it
    float dots_y = 0;                      // from the arrows
};

enum class page_mark { none, waits, done };  // waits: something there is for the player to do

class page_turner : public game_object {
public:
    explicit page_turner(page_turner_params params);

    int page = 1;
    hook<void(int direction)> on_turn;     // `page` is the new one, which comes from the right (1) or the left (-1)
    void turn(int direction) { turn_to(beside(direction), direction); }
    void show(int page);                   // says that this one is open
    int beside(int direction) const;       // the next page there
    void mark(int page, page_mark mark);   // at its dot

    const char* kind() const override { return "page_turner"; }

private:
    void add_arrow(int direction);
    void add_dot(int page);
    void turn_to(int page, int direction);

    page_turner_params params_;
};
