// Pages side by side, each as wide as the screen: they follow the finger, and arrows and dots below slide them, too.
#pragma once

#include "game/popups/tabs/page_turner.hpp"

class sliding_pages : public game_object {
public:
    using drawing = std::function<void(game_object& page, int number)>;
    sliding_pages(int pages, drawing draw);

    void open(int number);                 // at once, and drawn anew
    game_object& page() const { return *item<game_object>("page"); }
    int number() const { return turner_->page; }
    void mark(int number, page_mark mark) { turner_->mark(number, mark); }
    hook<void(const engine::touch_event&)> on_tap;  // what is touched there itself hears nothing of it

    const char* kind() const override { return "sliding_pages"; }

private:
    game_object& add_page(const char* name, int number);
    void show_beside(int direction, int number);
    void follow(float way);
    void slide(int direction);
    void settle();
    void rest();
    void move(const char* name, float to);

    drawing draw_;
    engine::ref<page_turner> turner_;
    int beside_ = 0;                       // where a finger has pulled another page into sight: 1 is right, -1 left
};
