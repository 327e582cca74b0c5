// The board along the lower edge of the album, on which things to choose from stand in a row that a finger scrolls.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/display/game_object.hpp"

struct shelf_params {
    float height = 0, below = 0;         // of the row, and how much of that lies below the screen
    float touch_height = 0;              // above the screen's edge; a finger higher up touches what lies behind
    std::string sound;                   // while it is scrolled …
    float sound_step = 0;                // … after so many points
};

class album_shelf : public game_object {
public:
    explicit album_shelf(shelf_params params);

    engine::group& row() { return view_->content(); }  // from the screen's left edge
    void set_row_width(float width) { view_->content_width = width; }
    void listen(engine::display_object& thing, std::function<void()> on_choose, engine::scroll_view::pull pull = {});
    void scroll_to(float x);             // which comes to the middle, as far as the row allows
    const char* kind() const override { return "album_shelf"; }

private:
    bool is_above(const engine::touch_event& e) const;
    void sound_while_scrolled();

    shelf_params params_;
    engine::ref<engine::scroll_view> view_;
    float heard_at_ = 0;
};
