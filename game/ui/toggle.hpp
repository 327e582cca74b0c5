// A switch with two faces, pictures or texts: a touch flips it and tells its owner.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/display/display_object.hpp"

struct toggle_face {
    std::string image = {}, text = {};   // a text only without a size for the image
    float width = 0, height = 0;         // 0: as drawn
    std::optional<engine::colour> text_color = {};  // absent: white; of the off face: as on the other
};

class toggle_switch;

struct toggle_params {
    toggle_face on = {}, off = {};
    bool state = true;
    std::string font = {};
    float textSize = 16;
    engine::point referencePoint = {0.5f, 0.5f};
    std::function<void(toggle_switch&)> callback = {};  // after each change by a touch
};

class toggle_switch : public engine::group {
public:
    explicit toggle_switch(toggle_params params);

    bool state() const { return state_; }
    void setState(bool state, bool notify = false);
    void setEnabled(bool flag);
    const char* kind() const override { return "toggle_switch"; }

private:
    engine::display_object& add_face(const toggle_face& face);
    void add_hit_areas();

    toggle_params params_;
    bool state_ = true;
    engine::display_object *on_, *off_, *touched_ = this;  // `touched_` takes the touches
};
