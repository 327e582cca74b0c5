// The shadow under an item: it stays on the ground while the item falls towards it, and grows as it comes nearer.
// It is the item's part "shadow"; one that can lie on its side has another, "shadow_h", for then.
#pragma once

#include <optional>

#include "engine/display/display_object.hpp"

class room_item;

class fall_shadow : public engine::mortal {
public:
    explicit fall_shadow(room_item& item) : item_(item) {}

    void attach(engine::group* shadow);          // null: the item has none
    engine::group* object() const { return object_.get(); }
    bool on() const { return on_; }

    void set(bool on, bool follow_fall);
    void stop();

private:
    void follow();
    void follow_each_step();

    room_item& item_;
    engine::ref<engine::group> object_;
    float original_y_ = 0, original_alpha_ = 1;
    bool on_ = true;

    int steps_ = 0;
    bool landed_ = false;
    float start_y_ = 0;
    std::optional<float> last_height_;
};
