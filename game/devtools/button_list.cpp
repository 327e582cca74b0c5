#include "game/devtools/button_list.hpp"

#include <cmath>

#include "engine/display/shapes.hpp"
#include "engine/display/text.hpp"

using engine::touch_phase;

namespace {

class text_button : public engine::group {
public:
    text_button(engine::scroll_view& list, const list_button& button, const button_look& look)
        : list_(list), action_(button.action), look_(look),
          back_(add<engine::rounded_rectangle>(look.width, look.height, look.height / 2)),
          label_(add<engine::text>(button.label, engine::text_style{.size = look.text_size})) {
        name = button.name;
        back_.stroke_width = 2;
        show_pressed(false);
        label_.fit(look.width - look.height);
        touch = [this](const engine::touch_event& e) { return on_touch(e); };
    }

private:
    bool on_touch(const engine::touch_event& e) {
        constexpr float scrolls = 15;
        if (e.phase == touch_phase::began) engine::touch::set_focus(this, e.finger);
        if (engine::touch::focus(e.finger) != this) return false;
        show_pressed(e.phase <= touch_phase::moved);
        if (e.phase == touch_phase::moved && std::abs(e.y - e.y_start) > scrolls) {
            show_pressed(false);
            list_.take_touch(e);
        } else if (e.phase > touch_phase::moved) {
            engine::touch::set_focus(nullptr, e.finger);
            if (e.phase == touch_phase::ended && back_.hit(back_.to_local({e.x, e.y}))) press();
        }
        return true;
    }

    void press() {
        const std::string label = action_();
        if (label.empty() || !alive()) return;
        label_.set(label);
        label_.fit(look_.width - look_.height);
    }

    void show_pressed(bool on) {
        back_.fill = on ? look_.ink : look_.fill;
        back_.stroke = on ? look_.fill : look_.ink;
        label_.set_tint(back_.stroke);
    }

    engine::scroll_view& list_;
    const button_action action_;
    const button_look look_;
    engine::rounded_rectangle& back_;
    engine::text& label_;
};

}  // namespace

void add_buttons(engine::scroll_view& list, const std::vector<list_button>& buttons, const button_look& look) {
    const float step_x = look.width + 10, step_y = look.height + 5;
    int column = 0;
    float y = look.height / 2 + 1;
    for (const list_button& button : buttons) {
        if (column == look.columns || !button.action) column = 0, y += step_y;
        if (!button.action) continue;
        auto& made = list.content().add<text_button>(list, button, look);
        made.x = look.width / 2 + 1 + step_x * float(column++), made.y = y;
    }
    list.content_height = y + step_y;
}
