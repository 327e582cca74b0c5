// A strip that slides up from the lower edge and shows how far something has come: a bar that counts up to its goal,
// and for a mini its picture and three stars. Updates that come meanwhile wait for their turn.
#pragma once

#include <deque>

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"
#include "game/frame/def_constants.hpp"

struct progress_update {
    std::string kind;                        // "minis", or another word for a bar to 100
    int id = 0, count = 0;
};

class progress_banner : public game_object {
public:
    explicit progress_banner(const progress_update& start);

    bool shown = false;
    void update(const progress_update& to);  // shows it, or waits
    const char* kind() const override { return "progress_banner"; }

private:
    void show(const progress_update& to);
    void animate(int count);
    void done();
    void hide();
    void hidden();

    void set_bar(int count);                 // at once
    void step_bar(int count);
    void show_next_range(const value_range& next);
    void add_stars();

    const std::vector<value_range>& ranges() const;
    float fill_x(const value_range& range) const;

    progress_update present_;
    std::deque<progress_update> queue_;
    int current_ = 0;                        // the number that the bar shows
    engine::ref<engine::image> fill_;
    engine::ref<engine::text> text_;
};
