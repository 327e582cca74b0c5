#include "game/minigames/common/minigame.hpp"

#include "engine/events.hpp"
#include "engine/scenes.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/lib_ui.hpp"

void minigame::on_back_key() {
    for (const char* name : {"back_button", "home_button"}) {
        auto* button = item<round_button>(name);
        if (button && button->visible && button->alpha == 1) return button->press();
    }
}

round_button& minigame::add_leave_button(engine::group& layer, leave_button_params params) {
    const auto corner = edge_place{.left = 28, .top = 28}.point();
    auto& button = lib_ui::new_button({.icon = params.icon, .x = corner.x, .y = corner.y, .group = layer,
                                       .scene = params.room});
    if (params.leaving) button.params.callback = std::move(params.leaving);
    items[params.name] = button;
    return button;
}

void minigame::leave_at_once() {
    auto& button = *item<round_button>("back_button");
    button.params.no_bounce = true;
    button.press();
}

void minigame::let_developers_hide(std::vector<std::string> controls) {
    if (!tavrin_settings.debug) return;
    const auto apply = [this, controls = std::move(controls)](const engine::json& visibility) {
        if (!visibility.is_boolean()) return;
        for (const std::string& name : controls)
            if (auto* control = item(name)) control->visible = visibility, control->alpha = visibility ? 1 : 0;
    };
    engine::events::listen(*this, "dbg_event", [apply](const engine::event& event) {
        apply(event.fields.value("interface_visibility", engine::json()));
    });
    apply(engine::scenes::variable("dbg_interface_visibility"));
}

void minigame::hand_over_reward(std::string_view variable, double fraction, double most) {
    constexpr double least = 0.01;
    engine::scenes::set_variable(variable, std::clamp(fraction, least, most));
}
