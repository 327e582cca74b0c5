#include "game/popups/tabs/tab_bar.hpp"

#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"

namespace {
const std::string pictures = "images/album/";
}

tab_bar::tab_bar(const std::vector<tab>& tabs) {
    auto& buttons = add_layer("buttons");
    add_layer("marks");
    for (const auto& [tab, icon, at] : tabs) {
        auto& button = add_item<image_button>("button_" + tab, buttons, image_button_params{
            .defaultFile = {pictures + "album_button.png"},
            .overFile = {pictures + "album_button_active.png"},
            .width = 105, .height = 35,
            .default_icon = {{.image = icon, .width = 40, .height = 25, .y = -2}},
            .is_toggle = true, .x = at, .y = 17.5f});
        button.params.onRelease = [this, tab = tab](const engine::touch_event&) {
            sounds::buttonSound();
            on_press(tab);
        };
    }
}

void tab_bar::choose(const std::string& tab) {
    for (const auto& [name, item] : items) {
        auto* button = dynamic_cast<image_button*>(item.get());
        if (!button) continue;
        const bool chosen = name == "button_" + tab;
        button->set_toggle_state(chosen);
        button->setEnabled(!chosen);
        if (chosen) button->to_front();
    }
}

void tab_bar::mark(const std::string& tab, bool flag, bool with_trans) {
    const std::string name = "mark_button_" + tab;
    if (!flag) return destroy_item(name);
    if (item(name)) return;
    const auto& button = *item("button_" + tab);
    auto& mark = add_item<engine::image>(name, *layer("marks"), dirs_def::buttons + "exclamation_mark.png", 16.f, 25.f);
    mark.x = button.x + 35, mark.y = button.y + 10;
    if (!with_trans) return;
    mark.set_scale(0.5f);
    create_transition(name, mark, {.x_scale = 1, .y_scale = 1, .time = 750, .shape = engine::easings::out_elastic});
}
