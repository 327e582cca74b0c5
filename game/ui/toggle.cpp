#include "game/ui/toggle.hpp"

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"

toggle_switch::toggle_switch(toggle_params params) : params_(std::move(params)) {
    if (!params_.off.text_color) params_.off.text_color = params_.on.text_color;
    on_ = &add_face(params_.on);
    off_ = &add_face(params_.off);
    if (dynamic_cast<engine::text*>(on_)) add_hit_areas();
    setState(params_.state);
    setEnabled(true);
}

engine::display_object& toggle_switch::add_face(const toggle_face& face) {
    const auto [anchor_x, anchor_y] = params_.referencePoint;
    if (face.text.empty() || (face.width > 0 && face.height > 0)) {
        auto& made = add<engine::image>(face.image, face.width, face.height);
        made.anchor_x = anchor_x, made.anchor_y = anchor_y;
        return made;
    }
    auto& made = add<engine::text>(
        face.text, engine::text_style{.font = params_.font, .size = params_.textSize, .tint = face.text_color.value_or(engine::colour{})});
    made.anchor_x = anchor_x, made.anchor_y = anchor_y;
    return made;
}

// Letters are hard to hit: wide rectangles a little below them take the touches.
void toggle_switch::add_hit_areas() {
    auto& areas = add<engine::group>();
    for (auto* face : {on_, off_}) {
        auto& area = areas.add<engine::rectangle>(face->width() * 1.25f, face->height() * 0.6f);
        area.alpha = 0;
        area.hit_testable = true;
    }
    areas.y = areas.height() * 0.2f;
    touched_ = &areas;
}

void toggle_switch::setState(bool state, bool notify) {
    state_ = state;
    on_->visible = state, off_->visible = !state;
    if (notify && params_.callback) params_.callback(*this);
}

void toggle_switch::setEnabled(bool flag) {
    touched_->touch = {};
    if (!flag) return;
    touched_->touch = [this](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began) setState(!state_, true);
        return true;
    };
}
