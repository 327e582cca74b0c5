#include "game/collections/album/fish_tab.hpp"

#include <algorithm>
#include <cmath>

#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/collections/album/album_model.hpp"
#include "game/collections/album/album_shelf.hpp"
#include "game/collections/album/album_widgets.hpp"
#include "game/collections/album/dragging.hpp"
#include "game/collections/album/fish_offer.hpp"
#include "game/collections/def_fish.hpp"
#include "game/collections/tank_stock.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/hint_hand.hpp"

using namespace album;
using namespace engine::easings;
using engine::image;

namespace {

constexpr float in_tank = 0.5f;              // a fish's scale there
constexpr float list_height = 147;

std::string place_name(int place) { return "placeholder_" + std::to_string(place); }
std::string icon_name(int fish) { return "menu_fish_" + std::to_string(fish); }

// Eels live in holes, and nobody else does.
bool fits(int fish, int place) {
    return def_fish::find(fish)->is_eel == aquarium_places()[std::size_t(place - 1)].is_eel;
}

image& add_picture(game_object& to, int fish) {
    const auto& icon = def_fish::find(fish)->album_icon_big;
    return to.add_item<image>("fish", to.add_layer("fish"), pictures + "fish/" + icon.image, icon.width, icon.height);
}

}  // namespace

// One that hangs in the tank, or at a finger.
struct draggable_fish : game_object {
    explicit draggable_fish(int fish) : fish(fish), picture(add_picture(*this, fish)) {
        picture.move_anchor(0.5f, def_fish::find(fish)->album_icon_big.aq_anchor_y);
        picture.x = picture.y = 0;
    }
    const int fish;
    image& picture;
    int place = 0;                           // 0: it comes from the list
    const char* kind() const override { return "draggable_fish"; }

    void scale_to(float scale, double ms, engine::easing shape, std::function<void()> then = {}) {
        create_transition("scale", picture, {.x_scale = scale, .y_scale = scale, .time = ms, .shape = std::move(shape),
                                             .on_complete = std::move(then)});
    }
};

fish_tab::fish_tab(album_game& game) : album_tab(game, "fish"), parked_(aquarium_places().size() + 1) {
    set_background("fish");
    for (const char* name : {"aquarium", "aquarium_front", "scroll", "drag"}) add_layer(name);
    add_tank();
    add_list();
    load_fish();
}

void fish_tab::add_tank() {
    layer("aquarium")->y = layer("aquarium_front")->y = -20;
    add_item<image>("aquarium", *layer("aquarium"), pictures + "album_aquarium.png", 359.f, 203.f);
    add_item<image>("aquarium_holes", *layer("aquarium_front"), pictures + "album_aquarium_fg.png", 359.f, 203.f);
    int number = 0;
    for (const auto& place : aquarium_places()) {
        const std::string look = pictures + (place.is_eel ? "placeholder_eel.png" : "placeholder_fish.png");
        auto& empty = add_item<image>(place_name(++number), *layer("aquarium"), look);
        empty.x = place.x, empty.y = place.y, empty.x_scale = place.mirrored ? -1 : 1;
    }
}

void fish_tab::add_list() {
    shelf_ = add_item<album_shelf>("shelf", *layer("scroll"), shelf_params{
        .height = list_height, .below = 40, .sound = "album_fish_navigate", .sound_step = 100});
    float x = 0;
    for (int fish = 1; fish <= int(def_fish::list().size()); ++fish) {
        auto& icon = add_item<game_object>(icon_name(fish), shelf_->row());
        const float width = add_picture(icon, fish).w;
        icon.x = x + width / 2, icon.y = list_height / 2 - 7;
        x += width;
        const auto pull = [this, fish](const engine::touch_event& e, bool has_scrolled) {
            if (e.y > e.y_start || (has_scrolled && !is_fish_owned(fish))) return false;
            if (is_fish_owned(fish)) return take_out(fish, e), true;
            give_up(e);
            offer(fish);
            return true;
        };
        shelf_->listen(icon, [this, fish] { is_fish_owned(fish) ? show_way(fish) : offer(fish); }, pull);
    }
    shelf_->set_row_width(x);
}

void fish_tab::load_fish() {
    for (const auto& [place, id] : tank_stock::load()) {
        if (!fits(id, place)) continue;
        auto& fish = add_fish(id, *layer("aquarium"));
        fish.picture.set_scale(in_tank);
        park(fish, place, 0);
    }
}

void fish_tab::save_fish() {
    std::map<int, int> all;
    for (int place = 1; place < int(parked_.size()); ++place)
        if (const auto& parked = parked_[std::size_t(place)]) all[place] = parked->fish;
    tank_stock::save(all);
}

void fish_tab::on_show() {
    album_tab::on_show();
    sounds::play_sound("album_fish");
    refresh_list();
    if (const int fish = newest_fish()) set_fish_scroll_pos(fish);
}

void fish_tab::on_hide() {
    album_tab::on_hide();
    save_fish();
    for (const int fish : std::exchange(seen_, {})) remove_from_new_fish(fish);
    refresh_tab_marks();
}

// Who takes a fish out of the row looks at those beside it.
void fish_tab::note_seen_fish() {
    const auto screen = engine::screen::play_area();
    for (int fish = 1; fish <= int(def_fish::list().size()); ++fish)
        if (is_new_fish(fish) && screen.contains(item(icon_name(fish))->to_content({}))) seen_.push_back(fish);
}

void fish_tab::set_fish_scroll_pos(int fish) { shelf_->scroll_to(item(icon_name(fish))->x); }

void fish_tab::refresh_list() {
    for (int fish = 1; fish <= int(def_fish::list().size()); ++fish) {
        auto& icon = *item<game_object>(icon_name(fish));
        const float middle = def_fish::find(fish)->album_icon_big.lock_x;
        const bool owned = is_fish_owned(fish);
        icon.item<image>("fish")->effect = owned ? engine::effect() : engine::effect("filter.custom.pale");
        icon.destroy_item("lock"), icon.destroy_item("shine");
        if (!owned) {
            auto& lock = icon.add_item<image>("lock", icon, pictures + "lock.png", 31.f, 40.f);
            lock.x = middle, lock.y = -5;
        } else if (is_new_fish(fish)) {
            auto& rays = icon.add_item<shine>("shine", icon, 0.7f);
            rays.x = middle;
            rays.touchable = false;              // it reaches over the neighbours
            rays.to_back();
        }
    }
}

void fish_tab::offer(int fish) {
    fish_offer::show(fish, game, *this, [this] { refresh_list(); });
}

// First up, for a finger that moves sideways scrolls the row.
void fish_tab::show_way(int fish) {
    if (const auto* shown = item("hand"); shown && shown->alpha > 0) return;
    int place = 1;
    while (place < int(parked_.size()) && (parked_[std::size_t(place)] || !fits(fish, place))) ++place;
    if (place == int(parked_.size())) return;  // the tank is full
    auto& above = *layer("drag");
    const auto from = above.to_local(item(icon_name(fish))->to_content({}));
    const auto to = above.to_local(item(place_name(place))->to_content({}));
    auto& hand = add_item<hint_hand>("hand", above);
    hand.create_timer("show", 0, [=, &hand] { hand.show({from, {from.x, from.y - 60}, to}, 1400); });  // after the tap
}

// It follows the finger from now on.
void fish_tab::take_out(int fish, const engine::touch_event& e) {
    destroy_item("hand");
    note_seen_fish();
    remove_from_new_fish(fish);
    refresh_list();
    refresh_tab_marks();
    show_in_list(fish, false);
    auto& drag = *layer("drag");
    auto& taken = add_fish(fish, drag);
    const auto finger = drag.to_local({e.x, e.y});
    taken.x = finger.x, taken.y = finger.y;
    engine::touch::hand_on(e, taken);
}

draggable_fish& fish_tab::add_fish(int fish, engine::group& in) {
    auto& made = in.add<draggable_fish>(fish);
    make_draggable(made, {*layer("drag"), [this, &made] { pick_up(made); },
                          [this, &made](bool cancelled) { cancelled ? put_back(made) : drop(made); }});
    return made;
}

void fish_tab::pick_up(draggable_fish& fish) {
    sounds::play_sound("album_fish_pickup");
    fish.scale_to(in_tank, 1250, out_elastic);
    if (fish.place == 0 || parked_[std::size_t(fish.place)] != &fish) return;
    parked_[std::size_t(fish.place)] = nullptr;
    item(place_name(fish.place))->visible = true;
}

// The game was left in the middle of it: the player's arrangement stays as it was.
void fish_tab::put_back(draggable_fish& fish) {
    if (fish.place == 0) return return_to_list(fish);
    park(fish, fish.place, 150);
}

void fish_tab::drop(draggable_fish& fish) {
    const int place = place_near(fish);
    if (place == 0) {
        if (fish.place != 0) save_fish();    // it has left the tank
        return return_to_list(fish);
    }
    sounds::play_sound("album_fish_place");
    fish.scale_to(0.45f, 150, out_sine, [&fish] { fish.scale_to(in_tank, 1250, out_elastic); });
    if (fish.place == 0) show_in_list(fish.fish, true);
    park(fish, place, 150);
    save_fish();
}

int fish_tab::place_near(const draggable_fish& fish) const {
    constexpr float near = 20;
    const auto at = fish.to_content({});
    for (int place = 1; place < int(parked_.size()); ++place) {
        const auto middle = item(place_name(place))->to_content({});
        if (fits(fish.fish, place) && std::hypot(at.x - middle.x, at.y - middle.y) <= near) return place;
    }
    return 0;
}

void fish_tab::park(draggable_fish& fish, int place, double ms) {
    auto& there = parked_[std::size_t(place)];
    if (there) there->destroy();
    there = fish;
    fish.place = place;
    auto& empty = *item(place_name(place));
    empty.visible = false;
    auto& tank = *layer("aquarium");
    tank.insert_in_place(fish);
    fish.create_transition("fly", fish, {.x = empty.x, .y = empty.y, .x_scale = empty.x_scale, .time = ms,
                                         .shape = out_sine});
}

void fish_tab::return_to_list(draggable_fish& fish) {
    sounds::play_sound("album_fish_letgo");
    fish.touch = nullptr;
    const auto& icon = *item(icon_name(fish.fish));
    const auto home = fish.parent()->to_local(icon.to_content({}));
    const float edge = half_screen().x + fish.picture.w;
    const auto arrived = [this, &fish] {
        show_in_list(fish.fish, true);
        fish.destroy();
    };
    fish.create_transition("fly", fish, {.x = std::clamp(home.x, -edge, edge), .y = home.y, .time = 150,
                                         .shape = out_sine, .on_complete = arrived});
}

void fish_tab::show_in_list(int fish, bool flag) {
    auto& icon = *item<game_object>(icon_name(fish));
    auto& picture = *icon.layer("fish");
    icon.cancel_transition("show");
    picture.set_scale(flag ? def_fish::find(fish)->is_eel ? 0.75f : 0.5f : 0.001f);
    if (flag) icon.create_transition("show", picture, {.x_scale = 1, .y_scale = 1, .time = 1000, .shape = out_elastic});
}
