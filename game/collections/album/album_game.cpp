#include "game/collections/album/album_game.hpp"

#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/collections/album/album_packets.hpp"
#include "game/collections/album/fish_tab.hpp"
#include "game/collections/album/packets_tab.hpp"
#include "game/collections/album/pages_tab.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/scene_switch.hpp"

using namespace album;

album_game::album_game(const std::string& start_tab) {
    const auto centre = engine::screen::play_area().centre();
    const auto add = [&]<class Tab>(const char* name, Tab*) {
        auto& tab = add_item<Tab>(std::string("tab_") + name, add_layer(name), *this);
        tab.x = centre.x, tab.y = centre.y;
        tab.parent()->visible = false;
        pages_[name] = tab;
    };
    const auto chosen = [this](const std::string& tab) { set_mode(tab); };
    tabs_ = add_item<tab_control>("tab_control", add_layer("interface"), chosen);
    add("packets", static_cast<packets_tab*>(nullptr));
    add("album", static_cast<pages_tab*>(nullptr));
    add("fish", static_cast<fish_tab*>(nullptr));
    layer("interface")->to_front();

    take_interface();
    engine::events::listen(*this, "scene_shop_event", [this](const engine::event& e) {
        if (e.fields.value("phase", "") == "will_close") take_interface();
    });
    check_tab_marks(false);
    engine::events::listen(*this, "album_event", [this](const engine::event&) { check_tab_marks(true); });
    set_mode(pages_.contains(start_tab) ? start_tab : "packets");
}

void album_game::destroy() {
    if (pages_["fish"]) dynamic_cast<fish_tab&>(*pages_["fish"]).close();
    game_object::destroy();
}

void album_game::shown() {
    const std::string from = engine::scenes::previous();
    if (is_room_scene(from)) interface_->button("home_button").params.scene = from;
}

void album_game::take_interface() {
    interface_ = lib_interface::create_interface({.room = "album"});
    make_room_for_coins();
}

// On narrow screens the bar moves, and shrinks, into what home and the coins leave free.
void album_game::make_room_for_coins() {
    tabs_->set_scale(1);
    tabs_->x = engine::screen::play_area().centre().x;
    const float coins = interface_->item("coin_counter")->content_bounds().x_min;
    if (tabs_->content_bounds().x_max <= coins) return;
    const float home = interface_->button("home_button").content_bounds().x_max;
    tabs_->x = (home + coins) / 2;
    tabs_->set_scale(std::min(1.f, (coins - home) / tabs_->width()));
}

void album_game::set_mode(const std::string& tab) {
    if (tab == active_tab_) return;
    if (const auto left = pages_.find(active_tab_); left != pages_.end()) {
        left->second->parent()->visible = false;
        left->second->on_hide();
    }
    active_tab_ = tab;
    tabs_->set_toggle_state(tab);
    pages_[tab]->parent()->visible = true;
    pages_[tab]->on_show();
}

void album_game::show_fish(int fish) {
    set_mode("fish");
    dynamic_cast<fish_tab&>(*pages_["fish"]).set_fish_scroll_pos(fish);
}

void album_game::show_page(const album_page& page) {
    set_mode("album");
    dynamic_cast<pages_tab&>(*pages_["album"]).show_page(page);
}

void album_game::set_opening(bool flag) {
    is_opening_ = flag;
    tabs_->touchable = !flag;
    interface_->touchable = !flag;
    create_transition("interface", *interface_->layer("buttons"),
                      {.alpha = flag ? 0 : 1, .time = 250, .shape = engine::easings::out_sine});
}

void album_game::check_tab_marks(bool with_trans) {
    bool has_cards = false;
    for (const auto& page : all_pages()) has_cards |= !get_page_pieces(page, piece_status::card).empty();
    tabs_->mark("packets", !is_opening_ && can_open_packet(packet_kinds().front()), with_trans);
    tabs_->mark("album", has_cards, with_trans);
    tabs_->mark("fish", has_new_fish(), with_trans);
}
