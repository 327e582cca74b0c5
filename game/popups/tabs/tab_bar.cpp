#include "game/popups/tabs/tab_bar.hpp"

#include "game/frame/sounds.hpp"

namespace {
const std::string pictures = "images/album/";
}

tab_bar::tab_bar(const std::vector<tab>& tabs) {
    for (const auto& [tab, icon, at] : tabs) {
        auto& button = add_item<image_button>("button_" + tab, *this, image_button_params{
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
        auto& button = dynamic_cast<image_button&>(*item);
        const bool chosen = name == "button_" + tab;
        button.set_toggle_state(chosen);
        button.setEnabled(!chosen);
        if (chosen) button.to_front();
    }
}
