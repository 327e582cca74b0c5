// What lies in one of the boxes, in a row along the lower edge of the screen. A finger pulls a thing up out of it and
// carries it; what doesn't come to lie on the fruit flies back into the row, to where it was let go.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/minigames/fruits/addon.hpp"

namespace fruits {

class addon_row : public game_object {           // in content coordinates
public:
    addon_row(int set, double delay);            // ms until it appears

    const int set;
    engine::callback<void()> needed;             // a thing of it is touched on the fruit, while it is hidden itself
    // Where on the fruit it can stay; none: nowhere. `put_on` takes it over.
    std::function<std::optional<engine::point>(const addon&)> place_on_fruit;
    engine::callback<void(addon&)> put_on;
    engine::callback<void()> taken;

    void show(bool on) { view_->visible = on; }  // what is carried or flies stays in sight
    addon& middle() const;                       // of those in sight
    const char* kind() const override { return "addon_row"; }

private:
    void appear(double delay);
    bool touch_addon(addon& part, const engine::touch_event& e);
    bool pull_out(addon& part, const engine::touch_event& e);
    void take(addon& part, const engine::touch_event& e);
    void drop(addon& part);
    void fly_back(addon& part);

    float x_in_row(const addon& part) const;
    std::vector<float> places() const;           // of the things in the row
    void lay_out();                              // they glide there
    float furthest() const;                      // that it can be pushed

    std::vector<engine::ref<addon>> row_;        // from the left, also those that fly back
    engine::ref<engine::scroll_view> view_;
    float line_ = 0;                             // the middle of all things
    engine::point grip_;                         // from the finger to what it carries
};

}  // namespace fruits
