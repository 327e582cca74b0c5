#include "game/rooms/room_wrapper.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/held_touch.hpp"
#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/frame/services/heroes.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/rooms/finger_reach.hpp"
#include "game/rooms/lib_items.hpp"
#include "game/rooms/room_restore.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_loading_screen.hpp"
#include "game/ui/round_button.hpp"

using engine::touch_phase;

namespace {

constexpr float overscroll = 50;                          // the width of a side wall
constexpr float shelf_height = 55;                        // by which the shelf lifts the room
constexpr double settle_time = 1000, fling_time = 5000;   // ms
constexpr double fling_pause = 140;                       // ms of rest after which a release doesn't fling

// Flings towards the room's right part are damped a little.
float fling_speed(float speed) {
    if (speed <= 0) return std::max(speed, -1.0f);
    return std::min(std::pow(speed + 0.8f, std::max(1 - speed, 0.8f)) - 0.8f, 1.0f);
}

// What the magic broom leaves: things go back to their places and are turned off, but what the player has hung on them,
// grown or chosen is no dirt.
engine::json made_by_player(room_object& room) {
    engine::json entries = engine::json::object();
    for (const auto& [idx, item] : room.items_array) {
        if (!item || !item->properties.value("survives_cleaning", false)) continue;
        const engine::json entry = room.get_state(idx);
        entries[idx]["params"] = item->save_params;
        entries[idx]["params"].erase("is_on");
        if (entry.is_object() && entry.contains("calls")) entries[idx]["calls"] = entry["calls"];
    }
    for (const std::string& idx : room.layout.out_of_season)  // it isn't there to be swept
        if (const engine::json* entry = room.state.find(idx)) entries[idx] = *entry;
    return entries;
}

void forget_all(room_object& room) {
    room.state.items() = made_by_player(room);
    room.state.mark_changed();
    for (hero_record& hero : services::lib_inventory.array_of_characters)
        if (hero.current_room == room.room_name) hero.current_room.clear();
    room.state.save();
    services::lib_inventory.save_data();
}

}  // namespace

room_wrapper::room_wrapper(const room_layout& layout) : layout(layout) {
    name = "wrapper";
    x = engine::screen::play_area().x_min;
    y = engine::content_height / 2;
    add_layer("back");
    add_layer("front");
}

// ---- building ----

void room_wrapper::add_room(room_object::building how) {
    add_item<room_object>("room", back(), layout, *this, std::move(how));
}

void room_wrapper::add_inventory() {
    if (const engine::json wish = engine::scenes::variable("wish_def"); wish.is_object())
        lib_items::char_to_next_room = wish.value("character_id", 0);
    if (auto shelf = services::lib_inventory.new_inventory(*room(), *this, lib_items::char_to_next_room)) {
        items["inventory"] = *shelf;
        front().adopt(std::move(shelf));
    }
}

void room_wrapper::init_after_creating() {
    const float inset = utils::get_safe_offset();
    room_offset_ = std::min(inset, 40.0f);
    limit_min_ = std::min(0.0f, visible_width() - layout.room_max_x - 2 * room_offset_);
    auto wall = [&](const char* name, float at, float side) {  // also fills what an inset leaves free
        auto& made = add_item<engine::image>(name, back(), "images/side_wall.png", 50 + room_offset_, 370.0f);
        made.anchor_x = 0;
        made.x = at, made.x_scale = side;
    };
    wall("damper1", room_offset_, -1);
    wall("damper2", layout.room_max_x + room_offset_, 1);
    init_room();
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] {
        way_.add({back().x - std::exchange(seen_at_, back().x), 0});
        if (update_room) report_position();
    });
    back().touch = [this](const engine::touch_event& event) { return on_touch(event); };
    back().catches = [this](const auto& event, const auto& part) { return catches(event, part); };
}

void room_wrapper::init_room() {
    room_object& room = *this->room();
    room.x = room_offset_;
    room_restore(room).run();
    if (layout.force_room_position) back().x -= room_offset_;  // the room itself stands there
    room.recalc_pos();
    room.reorder_items();
    room.reorder_items_in_containers();
    for (auto wall : {"damper1", "damper2"}) item(wall)->to_front();
    room.loading = false;
    report_position();
}

// ---- scrolling ----

float room_wrapper::visible_width() const { return engine::screen::play_area().width(); }
float room_wrapper::position() const { return std::clamp(back().x, limit_min_, 0.0f); }

void room_wrapper::report_position() {
    if (room()) room()->on_position_update(limit_min_ < 0 ? std::abs(back().x / limit_min_) : 0);
}

void room_wrapper::move(float dx) { back().x = std::clamp(back().x + dx, limit_min_, 0.0f); }

void room_wrapper::scroll_to(float x) {
    back().x = x;
    report_position();
}

void room_wrapper::slide_to(float x, double ms, engine::easing shape, std::function<void(bool)> done, double delay) {
    create_transition("slide_out", back(),
                      {.x = x,
                       .time = ms,
                       .delay = delay,
                       .shape = std::move(shape),
                       .on_complete = [done] { done(true); },
                       .on_cancel = [done] { done(false); }});
}

void room_wrapper::stop_slideout(bool force) {
    if (!hiding_dampeners_ || force) cancel_transition("slide_out");
}

// A stroke over a button, or whatever is touched while the room glides.
bool room_wrapper::catches(const engine::touch_event& event, const engine::display_object& part) {
    const bool is_caught = event.phase == touch_phase::moved ? is_sideways(event) : glides_away(part);
    if (!enabled || !is_caught) return false;
    engine::touch::hand_on(event, back());
    return true;
}

// A thing that can be carried is lifted all the same.
bool room_wrapper::glides_away(const engine::display_object& part) {
    if (!transitions["slide_out"].running() || !way_.is_too_fast_for(part)) return false;
    for (const engine::display_object* next = &part; next; next = next->parent())
        if (const auto* item = dynamic_cast<const room_item*>(next); item && (item->is_moveable || item->is_snapable))
            return false;
    return true;
}

bool room_wrapper::on_touch(const engine::touch_event& event) {
    if (!enabled) return false;
    const bool is_new = event.phase == touch_phase::began && !event.real_target;  // nobody has handed it on
    if (is_new && touch_beside(*room(), event)) return true;
    if (!is_held(event)) return true;
    const double now = engine::clock::game_ms();
    if (event.phase == touch_phase::began) {
        cancel_transition("slide_out");
        update_room = true;
        hiding_dampeners_ = false;
        drag_ = {true, event.x - back().x, event.x, 0, now, now};
    } else if (drag_.on && event.phase == touch_phase::moved) {
        back().x = std::clamp(event.x - drag_.start_x, limit_min_ - overscroll, overscroll);
        drag_.delta = drag_.last_x - event.x;
        drag_.last_x = event.x;
        drag_.previous = std::exchange(drag_.time, now);
    } else if (drag_.on) {
        drag_.on = false;
        release(event.x - drag_.start_x, now);
    }
    return true;
}

void room_wrapper::release(float x, double now) {
    const double pause = std::max(now - drag_.previous, 1.0);
    const float edge = std::clamp(x, limit_min_, 0.0f);
    const bool beyond = edge != x;
    room()->slide_touch_ended();
    auto rest = [this](bool) {
        update_room = false;
        room()->slide_touch_ended();
    };
    if (!beyond && pause < fling_pause && std::abs(drag_.delta) > 2) {
        const float target = back().x - fling_speed(drag_.delta / float(pause)) * 1000;
        return slide_to(std::clamp(target, limit_min_, 0.0f), fling_time, engine::easings::out_quart, rest);
    }
    update_room = false;
    hiding_dampeners_ = true;
    slide_to(edge, beyond ? settle_time : fling_time, engine::easings::out_quart, [this, rest](bool completed) {
        if (completed) hiding_dampeners_ = false;
        rest(completed);
    });
}

// ---- the room as a whole ----

void room_wrapper::enable(bool on) {
    enabled = on;
    if (room()) room()->enable(on);
}

void room_wrapper::open_inventory(bool open) {
    cancel_transition("tr_slide");
    if (!inventory()) return;
    inventory()->show(open);
    create_transition("tr_slide", *this, {
        .y = engine::content_height / 2 - (open ? shelf_height : 0), .time = open ? 600.0 : 400.0,
        .shape = engine::easings::out_cubic,
        .on_complete = [this, open] { if (inventory()) inventory()->is_shown(open); }});
}

void room_wrapper::close_shelf() {
    open_inventory(false);
    inventory_open = false;
    if (!lib_interface::interface) return;
    lib_interface::interface->bottom_buttons_up(false);
    if (auto* button = lib_interface::interface->item<round_button>("char_button")) button->set_active(false);
}

void room_wrapper::clean_room() {
    engine::scenes::set_variable("is_cleaning", true);
    forget_all(*room());                   // at once: it may have been paid for
    decoration.forget_button();
    update_room = false;
    close_shelf();

    destroy_item("loading");
    auto& loading = lib_loading_screen::new_loading({.callback = [this] { destroy_item("loading"); }});
    items["loading"] = loading;
    loading.alpha = 0;
    loading.fade_in([this] {
        create_timer("clean_room", 10, [this] {
            forget_all(*room());           // what happened in it while it was still seen, too
            rebuild();
        });
    });
}

void room_wrapper::rebuild() {
    create_timer("clean_room", 10, [this] {  // whatever fails now, the loading picture goes
        if (auto* loading = item<loading_screen>("loading")) loading->fade_out();
        engine::scenes::set_variable("is_cleaning", false);
    });
    destroy_item("inventory");
    destroy_item("room");
    add_room({});
    add_inventory();
    init_room();
    room()->post_create_next_frame();
    room()->enable(true);
    room()->heroes.step();
    edit_mode = false;
    if (auto* interface = lib_interface::interface.get()) {
        interface->params.room_ref = *room();
        create_timer("edit_mode_delay", 0, [interface] {
            if (interface->edit_mode) interface->params.edit_callback();
        });
    }
}

void room_wrapper::destroy() {
    back().touch = nullptr;
    game_object::destroy();
}
