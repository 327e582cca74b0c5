// The gift in the middle of a page of the book. It fills while the page's pets are raised; full, it opens with a show and
// gives clothes, which are the player's from its first moment. From then on they lie there and lead to the wardrobe.
#pragma once

#include "game/display/game_object.hpp"
#include "game/frame/hook.hpp"
#include "game/minis/world/world_data.hpp"

class page_gift : public game_object {
public:
    explicit page_gift(int page);          // from 1
    void destroy() override;

    void show(float fraction);             // how full it is, at once
    void fill(float fraction);
    bool touched(engine::point content) const;
    void touch_it();
    hook<void()> on_open;                 // its clothes are the player's

    const char* kind() const override { return "page_gift"; }

private:
    enum class state { filling, complete, full, opening, open, collecting, collected };  // complete: it still rises

    void add_box();
    void add_veil();
    void follow_lid();
    void hint();
    void go_to_wardrobe() const;

    void open();
    void darken();
    void pop_lid();
    void bring_out();
    void drop_box();
    void collect();
    void settle();

    const int page_;
    const book_page& def_;
    state state_ = state::filling;
    engine::ref<engine::group> home_;      // its place on the page
    engine::ref<engine::picture> darkness_;
};
