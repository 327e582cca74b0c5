#include "game/items/common/window.hpp"

#include "engine/display/sprite.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/fall_off.hpp"
#include "game/rooms/room_object.hpp"

namespace {

constexpr int curtain_frames = 8;
constexpr float off_the_wall = 90;             // points from the sill to the floor before what stands at the wall
constexpr float view_travel = 50;              // points that the view moves while the room is scrolled from end to end
constexpr const char* curtains[] = {"curtain_l", "curtain_r"};
constexpr const char* curtain_touches[] = {"curtain_l_touch", "curtain_r_touch"};

}  // namespace

window::window(room_item& item) : item_(item) {
    if (auto* cloth = item.item("shader")) blind_.emplace(item, *cloth, blind::reach{.raised = -30, .lowered = 37});
    item.open = [this](bool on, bool no_anim) { open(on, no_anim); };
    item.on_touch = [this](const item_event& event) { touched(event); };
    item.cant_insert = [this] { return cant_insert_items_; };
    if (auto* view = item.item("outside")) item.pos_update = [view](float fraction) {
        view->x = view_travel - view->width() / 2 + view_travel * fraction;
    };
    open(item.is_opened.value_or(false), true);
    if (tavrin_settings.pack("christmas") && item.properties.value("can_snow", false))
        play_effect("window_snow_particles", outside(), {5, -56});
}

window* window::in(room_object& room) {
    room_item* item = room.find("window");
    return item ? item->owned<window>() : nullptr;
}

void window::make_way() {
    if (item_.is_opened != true) open(true, false);
    if (blind_) blind_->raise();
    block_touch_ = true;
}

void window::release() { block_touch_ = cant_insert_items_ = false; }

void window::empty_sill() {
    constexpr double apart = 100;                  // ms
    cant_insert_items_ = true;
    int number = 0;
    for (const auto& child : item_.layer("inside")->children())
        if (auto* thing = dynamic_cast<room_item*>(child.get()))
            thing->create_timer("off the sill", apart * number++, [thing] { fall_off(*thing, off_the_wall); });
    item_.create_timer("sill", apart * (number + 1), [this] { cant_insert_items_ = false; });
}

// Turned back half-way, the curtains go on from where they are.
void window::open(bool on, bool no_anim) {
    item_.is_opened = on;
    if (!on || no_anim) let_through(on);
    for (auto name : curtains) {
        auto& curtain = item_.part<engine::sprite>(name);
        const int before = curtain.frame();
        curtain.set_sequence(on ? "open" : "close");
        curtain.set_frame(no_anim ? curtain_frames : curtain_frames + 1 - before);
        curtain.on_sprite = [this, on](engine::sprite::phase what) {
            if (what == engine::sprite::phase::ended) let_through(on);
        };
        if (!no_anim) curtain.play();
    }
    if (!no_anim) sounds::stop_play_sound(sound_, on ? "curtains_open" : "curtains_close");
    item_.report("opened_callback");
}

void window::let_through(bool on) {
    for (auto name : curtain_touches)
        if (auto* folds = item_.item(name))
            utils::set_thumb_mask(*folds, on ? "images/objects/windows/window_curtain_left_mask" : "",
                                  {.offset_x = -5.5f, .offset_y = -5.5f});
}

void window::touched(const item_event& event) {
    if (block_touch_) return;
    const bool at_blind = blind_ && item_.is_focus == item_.item("shader");
    if (at_blind) blind_->touched(event);
    else if (event.ended()) open(item_.is_opened != true, false);
}

void add_window_functions(room_item& item) {
    item.own<window>(item);
    item.on_destroy = [] { end_effect("window_snow_particles"); };
}
