/*
 * Turns a table of buttons into lines of text buttons within a scrolling list. add_buttons()
 * places them, and each button gets its touch handler from tap_in(), which runs the action on
 * release and tells the button when to look pressed. Buttons keep copies of their action and look,
 * so the table needn't outlive the call, but the list must outlive its handlers.
 */
#include "game/devtools/button_list.hpp"

#include "engine/display/shapes.hpp"
#include "engine/display/text.hpp"
#include "engine/held_touch.hpp"
#include "game/ui/lib_ui.hpp"

using engine::touch_phase;

namespace {

class text_button : public engine::group {
public:
    text_button(engine::scroll_view& list, const list_button& button, const button_look& look)
        : action_(button.action), look_(look),
          back_(add<engine::rounded_rectangle>(look.width, look.height, look.height / 2)),
          label_(add<engine::text>(button.label, engine::text_style{.size = look.text_size})) {
        name = button.name;
        back_.stroke_width = 2;
        show_pressed(false);
        // The ends are half circles of radius height / 2, and the text keeps clear of them: a
        // button of 100 by 14 leaves it 86.
        label_.fit(look.width - look.height);
        touch = tap_in(list, [this] { press(); }, [this](bool on) { show_pressed(on); });
    }

private:
    void press() {
        const std::string label = action_();
        // The action may have closed the panel and removed this button with it, so the label is
        // changed only while the button is alive.
        if (label.empty() || !alive()) return;
        label_.set(label);
        label_.fit(look_.width - look_.height);
    }

    void show_pressed(bool on) {
        back_.fill = on ? look_.ink : look_.fill;
        back_.stroke = on ? look_.fill : look_.ink;
        label_.set_tint(back_.stroke);
    }

    const button_action action_;
    const button_look look_;
    engine::rounded_rectangle& back_;
    engine::text& label_;
};

}  // namespace

list_button leading_to(const std::string& scene, const std::string& label) {
    return {scene, label, [scene] { lib_ui::gotoScene_with_loading(scene); }};
}

engine::touch_handler tap_in(engine::scroll_view& list, std::function<void()> act, std::function<void(bool)> show_pressed) {
    return [&list, act = std::move(act), show_pressed = std::move(show_pressed)](const engine::touch_event& e) {
        if (!is_held(e)) return false;
        const bool scrolls = list.takes_over(e);
        show_pressed(!is_lifted(e) && !scrolls);
        // A finger that is lifted outside the button does nothing. The action comes after
        // show_pressed(), as it may remove the button.
        if (e.phase == touch_phase::ended && e.target->content_bounds().contains({e.x, e.y})) act();
        return true;
    };
}

void add_buttons(engine::scroll_view& list, const std::vector<list_button>& buttons, const button_look& look) {
    const float step_x = look.width + 10, step_y = look.height + 5;
    int column = 0;
    float y = look.height / 2 + 1;
    for (const list_button& button : buttons) {
        // A full line and an entry without an action share one step, so a line end after a full
        // line leaves no gap, while a second one does. With 3 columns of 100 by 14, buttons stand
        // at x = 51, 161 and 271, and lines at y = 8, 27 and so on.
        if (column == look.columns || !button.action) column = 0, y += step_y;
        if (!button.action) continue;
        auto& made = list.content().add<text_button>(list, button, look);
        made.x = look.width / 2 + 1 + step_x * float(column++), made.y = y;
    }
    list.content_height = y + step_y;
}
