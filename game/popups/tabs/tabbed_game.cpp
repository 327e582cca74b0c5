#include "game/popups/tabs/tabbed_game.hpp"

#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/frame/economy.hpp"
#include "game/ui/lib_interface.hpp"

void tab_page::set_background(const std::string& pattern, const std::string& shade) {
    constexpr float tile = 128;            // points
    const auto screen = engine::screen::play_area();
    for (const char* name : {"background", "background_gr"}) destroy_item(name);
    if (!pattern.empty()) {
        auto& back = add_item<engine::rectangle>("background", *layer("background"), screen.width(), screen.height());
        back.set_picture(pattern);
        back.tiled = {.x_scale = tile / screen.width(), .y_scale = tile / screen.height()};
    }
    if (!shade.empty())
        add_item<engine::image>("background_gr", *layer("background"), shade, screen.width(), screen.height());
}

tabbed_game::tabbed_game(std::string room, const std::vector<tab_bar::tab>& tabs)
    : room_(std::move(room)), home_(engine::scenes::current()) {
    const auto screen = engine::screen::play_area();
    auto& pages = add_layer("pages");
    pages.x = screen.centre().x, pages.y = screen.centre().y;
    auto& bar = add_item<tab_bar>("tab_control", add_layer("interface"), tabs);
    bar.x = screen.centre().x, bar.y = screen.y_min - 1;
    bar.on_press = [this](const std::string& tab) { choose(tab); };
    if (auto& before = lib_interface::interface; before && before->edit_mode) before->params.edit_callback();
    take_interface();
    economy::after_shop(*this, [this] { take_interface(); });  // the shop had it meanwhile
}

void tabbed_game::take_interface() {
    auto& hud = lib_interface::create_interface({.room = room_});
    if (!home_.empty()) hud.button("home_button").params.scene = home_;
    hud.show_ui(true);
    make_room(hud);
}

void tabbed_game::choose(const std::string& tab) {
    item<tab_bar>("tab_control")->choose(tab);
    if (tab == chosen_) return;
    for (const auto& name : {std::exchange(chosen_, tab), tab})
        if (auto* page = item<tab_page>("tab_" + name)) {
            page->visible = name == tab;
            page->visible ? page->on_show() : page->on_hide();
        }
}

// Between home button and coins there may be too little of it in the middle of the screen.
void tabbed_game::make_room(const heads_up_display& hud) {
    auto& bar = *item("tab_control");
    const float left = hud.button("home_button").content_bounds().x_max;
    const float right = hud.item("coin_counter")->content_bounds().x_min;
    if (bar.content_bounds().x_max <= right) return;
    bar.x = (left + right) / 2 - 1.5f;
    bar.set_scale(std::min(1.f, (right - left) / bar.width()));
}

void tabbed_game::shown() { leaving_ = false; }

void tabbed_game::on_back_key() {
    const auto* page = item<tab_page>("tab_" + chosen_);
    if (page->is_busy() || std::exchange(leaving_, true)) return;
    lib_interface::interface->button("home_button").press();
}
