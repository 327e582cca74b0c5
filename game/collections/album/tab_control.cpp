#include "game/collections/album/tab_control.hpp"

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/collections/album/def_album.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/popups/image_button.hpp"

using namespace engine::easings;

namespace {

constexpr struct { const char *tab, *icon; float x; } tabs[] = {
    {"packets", "packet_icon.png", -97}, {"album", "album_icon.png", 0}, {"fish", "fish_icon.png", 97}};

}  // namespace

tab_control::tab_control(std::function<void(const std::string& tab)> chosen) {
    const auto screen = engine::screen::play_area();
    x = screen.centre().x, y = screen.y_min - 1;
    auto& buttons = add_layer("buttons");
    for (const auto& [tab, icon, place] : tabs) {
        auto& made = add_item<image_button>(std::string("button_") + tab, buttons, image_button_params{
            .defaultFile = {album::pictures + "album_button.png"},
            .overFile = {album::pictures + "album_button_active.png"},
            .width = 105, .height = 35,
            .default_icon = {{.image = album::pictures + icon, .width = 40, .height = 25, .y = -2}},
            .x = place, .y = 17.5f,
            .onRelease = [chosen, tab = std::string(tab)](const engine::touch_event&) {
                sounds::buttonSound();
                chosen(tab);
            }});
        made.name = std::string("button_") + tab;
    }
    add_layer("marks");
}

image_button& tab_control::button(const std::string& tab) const { return *item<image_button>("button_" + tab); }

void tab_control::set_toggle_state(const std::string& chosen) {
    log_time();
    mode_ = chosen;
    for (const auto& [tab, icon, place] : tabs) {
        button(tab).set_toggle_state(tab == chosen);
        button(tab).setEnabled(tab != chosen);
    }
    button(chosen).to_front();
}

void tab_control::log_time() {
    const double now = engine::clock::game_ms(), seconds = (now - last_toggle_time_) / 1000;
    if (!mode_.empty() && seconds > 2) utils::logEvent("album_time", {{"tab_" + mode_, seconds}});
    last_toggle_time_ = now;
}

void tab_control::mark(const std::string& tab, bool flag, bool with_trans) {
    const std::string name = "mark_button_" + tab;
    if (!flag) return destroy_item(name);
    if (item(name)) return;
    auto& mark = add_item<engine::image>(name, *layer("marks"), dirs_def::buttons + "exclamation_mark.png", 16.f, 25.f);
    mark.x = button(tab).x + 35, mark.y = button(tab).y + 10;
    if (!with_trans) return;
    mark.set_scale(0.5f);
    create_transition(name, mark, {.x_scale = 1, .y_scale = 1, .time = 750, .shape = out_elastic});
}

void tab_control::catch_card() {
    auto& album = button("album");
    const auto spring_back = [this, &album] {
        create_transition("catch_card", album, {.y_scale = 1, .time = 750, .shape = out_elastic});
    };
    create_transition("catch_card", album,
                      {.y_scale = 0.75f, .time = 50, .shape = out_sine, .on_complete = spring_back});
    for (const char* look : {"ic_default", "ic_over"}) {
        auto& icon = *album.item<engine::picture>(look);
        icon.effect = engine::effect("filter.exposure");
        icon.effect.set("exposure", 2);
        create_transition(look, icon, {.numbers = {{icon.effect.value("exposure"), 0}}, .time = 500, .shape = out_sine,
                                       .on_complete = [&icon] { icon.effect = {}; }});
    }
}
