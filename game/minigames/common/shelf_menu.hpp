// Things to choose from, on a shelf along the lower edge of the screen. They grow out of it one after the other, and
// then they breathe; a finger can push the shelf along.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/display/game_object.hpp"

class shelf_menu : public game_object {
public:
    void go_out();                               // and ends
    const char* kind() const override { return "shelf_menu"; }

protected:
    // With each that grows in sight comes a sound, so many ms later.
    explicit shelf_menu(std::string entry_sound, double sound_delay = 0);

    engine::group& add_entry(float width);       // right of the last one; the caller gives it its height
    void can_be_chosen(engine::group& entry);    // a hand taps the first in sight when nothing has been chosen for a while
    // By a tap, or by pulling it up off the shelf; to the side the finger that holds it pushes the shelf along.
    bool is_chosen_by(const engine::touch_event& e) const;
    engine::scroll_view& shelf() const { return *shelf_; }

private:
    void enter(engine::group& entry, float width);
    void remind();

    const std::string entry_sound_;
    const double sound_delay_;
    engine::ref<engine::scroll_view> shelf_;
    std::vector<engine::ref<engine::group>> choosable_;
    int entries_ = 0;
};
