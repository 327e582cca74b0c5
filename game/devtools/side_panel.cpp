/*
 * Builds a panel that slides in from the right edge of the screen, with a scrolling list in one
 * layer and the handle in another. Taps and pulls on the handle arrive in pull(), which moves the
 * panel with the finger and leaves the final slide to show(). shown_ holds the state last asked
 * for, while the content stays visible until a closing slide has ended.
 */
#include "game/devtools/side_panel.hpp"

#include <algorithm>
#include <cmath>

#include "engine/display/shapes.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/ui/lib_overlay.hpp"

namespace {

constexpr float margin = 10, edge = 20;  // points: around the list; above and below the panel

engine::colour shade(engine::colour tint, float light, float alpha = 1) {
    return {tint.r * light, tint.g * light, tint.b * light, alpha};
}

float panel_height() { return engine::screen::play_area().height() - 2 * edge; }

}  // namespace

side_panel::side_panel(const side_panel_params& params)
    : params_(params), content_(add_layer("menu")), handle_(add_layer("handle")),
      list_(content_.add<engine::scroll_view>(
          engine::scroll_view_params{.width = params.width - 3 * margin, .height = panel_height() - 2 * margin})),
      logo_(add_item<engine::text>("logo", handle_, "<°)))>{",
                                   engine::text_style{.size = 8, .tint = shade(params.tint, 0.375f)})) {
    add_frame();
    add_handle();
    x = place(false), y = engine::screen::play_area().centre().y;
    content_.visible = false;
    // Both events close the panel, whether the interface is shown or hidden; the field then
    // decides about the handle. An event without the field changes nothing.
    for (const char* hidden : {"dbg_event", "dbg_event_menu"})
        engine::events::listen(*this, hidden, [this](const engine::event& e) {
            const auto visible = e.fields.find("interface_visibility");
            if (visible != e.fields.end()) show(false), show_handle(*visible);
        });
}

void side_panel::add_frame() {
    auto& frame = add_item<engine::rounded_rectangle>("frame", content_, params_.width, panel_height(), margin);
    frame.to_back();
    frame.x = params_.width / 2;
    frame.fill = shade(params_.tint, 0.5f, 0.75f);
    frame.stroke = shade(params_.tint, 0.375f), frame.stroke_width = 3;
    // Answering true keeps touches on the frame from reaching what lies behind it.
    frame.touch = [](const engine::touch_event&) { return true; };
    // With a width of 360 the list is 330 wide and its centre is at 10 + 165 = 175, so it covers
    // 10 to 340. The open panel ends 10 points beyond the play area, which leaves a margin of 10
    // on either side of the list.
    list_.x = margin + (params_.width - 3 * margin) / 2;
}

void side_panel::add_handle() {
    constexpr float width = 15;
    auto& grip = add_item<engine::rounded_rectangle>("handle", handle_, width, 50.f, width / 2);
    grip.to_back();
    grip.fill = shade(params_.tint, 1, 0.5f);
    grip.stroke = shade(params_.tint, 0.375f), grip.stroke_width = 3;
    grip.touch = [this](const engine::touch_event& e) { return pull(e); };
    logo_.rotation = 270;
    handle_.x = -2 - width / 2, handle_.y = params_.handle_y;
    // The handle stays touchable when show_handle() has made it invisible, so the panel can still
    // be opened.
    handle_.hit_testable = grip.hit_testable = true;
}

button_look side_panel::look() const {
    return {.fill = shade(params_.tint, 1, 0.5f), .ink = shade(params_.tint, 0.375f)};
}

float side_panel::place(bool open) const {
    return engine::screen::play_area().x_max - (open ? params_.width - margin : 0);
}

void side_panel::come_forward() { parent()->insert(*this, lib_overlay::stage.get()); }

void side_panel::show_handle(bool on) { handle_.visible = on; }

void side_panel::show(bool open) {
    come_forward();
    shown_ = open;
    // The content must be visible before the slide in. On the way out it is hidden only at the
    // end, by on_complete, which reads shown_ at that moment and not the value of this call.
    if (open) content_.visible = true;
    const float end = place(open);
    // The time follows the distance left: a full slide of 350 points at a pace of 4 takes 1400 ms,
    // and one that was pulled halfway takes 700.
    const double time = std::abs(end - x) * params_.pace;
    create_transition("show", *this, {.x = end, .time = time, .shape = engine::easings::out_bounce,
                                      .on_complete = [this] { content_.visible = shown_; }});
    if (!params_.handle_rises) return;
    // This puts the top of the grip level with the top of the panel, both being centred on their
    // y: with a grip of 50 and a panel of 280 it is (50 - 280) / 2 = -115.
    const float top = (item("handle")->height() - panel_height()) / 2;
    create_transition("show_handle", handle_, {.y = open ? top : params_.handle_y, .time = time,
                                               .shape = engine::easings::out_bounce});
}

bool side_panel::pull(const engine::touch_event& e) {
    constexpr float far = 50;
    if (!is_held(e)) return true;
    if (e.phase == engine::touch_phase::began) {
        // A slide still under way would fight the finger over x.
        cancel_transition("show");
        grip_ = x - e.x;
        content_.visible = true;
    }
    // The open place has the smaller x, so it is the lower bound. Adding grip_ keeps the panel
    // from jumping to the finger.
    x = std::clamp(e.x + grip_, place(true), place(false));
    if (!is_lifted(e)) return true;
    // Positive means to the left, which opens: from 400 to 340 is 60, past the limit of 50. After
    // less than that, a stroke returns the panel to its last state and anything else, such as a
    // tap, flips it.
    const float pulled = e.x_start - e.x;
    if (std::abs(pulled) >= far) show(pulled > 0);
    else show(is_stroke(e) ? shown_ : !shown_);
    return true;
}
