#include "game/ui/test_panel.hpp"

#include "engine/display/shapes.hpp"
#include "engine/stage.hpp"

namespace {
constexpr float button_width = 150, button_height = 22, step = 25;
}

test_panel::test_panel() {
    const auto screen = engine::screen::play_area();
    x = screen.x_min + button_width / 2 + 5, y = screen.y_min + step;
}

engine::text& test_panel::add_button(const std::string& label, std::function<void()> action) {
    auto& back = add<engine::rectangle>(button_width, button_height);
    back.tint = {0.9f, 0.9f, 0.9f};
    auto& text = add<engine::text>(label, engine::text_style{.size = 12, .tint = {0, 0, 0}});
    back.y = text.y = step * float(count_++);
    back.touch = [action = std::move(action)](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::ended) action();
        return true;
    };
    return text;
}
