#include "game/rooms/room_decoration.hpp"

#include "engine/clock.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/def_shop_item_links.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/edit_button.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/put_down.hpp"
#include "game/rooms/rebuilt_item.hpp"
#include "game/rooms/room_log.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/rooms/unnoted.hpp"

namespace {

constexpr double long_visit = 5;           // seconds

// What is out of sight for the time of the decoration.
struct put_away {};

void hide(room_item& item) {
    if (!item.visible) return;
    item.visible = false;
    item.own<put_away>();
}

void bring_back(room_item& item) {
    if (item.disown<put_away>()) item.appear();
}

void shut(room_item& item, bool turned) {
    for (int door = 0; door < int(item.opened_doors.size()); ++door) item.open_door(door, item.open_on_edit, true);
    if (item.opened_doors.empty()) item.open(item.open_on_edit, true);
    item.turn(item.turn_on_edit.value_or(turned), true);
}

void empty_hands(room_object& room) {
    engine::touch::cancel_all();
    for (hero_item* hero : room.heroes.character_objects.all()) {
        if (hero->character.last_hold_item) {
            hero->character.empty_track(1);
            hero->character.force_next_step();
        }
        hero->character.drop_object();
    }
}

void quiet_heroes(room_object& room, bool quiet) {
    for (hero_item* hero : room.heroes.character_objects.all()) {
        hero->character.set_event_volume(quiet ? 0 : 1);
        if (hero->in_inventory) continue;
        if (quiet) hero->visible = false;
        else hero->appear();
    }
}

}  // namespace

void room_decoration::on_edit_touch(bool on) {
    const double now = engine::clock::game_ms();
    if (on) return edit_start_time_.emplace(now), void();
    if (!edit_start_time_) return;
    const double seconds = (now - *std::exchange(edit_start_time_, {})) / 1000;
    utils::logEvent("shopping_time", {{seconds > long_visit ? "edit_time_accidental" : "edit_time", seconds}});
}

void room_decoration::edit(bool on) {
    room_object& room = *wrapper_.room();
    empty_hands(room);                     // the room still notes where all that has come to lie
    const unnoted the_switch;              // but nothing of the switch itself, in both directions
    wrapper_.edit_mode = true;
    quiet_heroes(room, on);
    if (on) begin(room);
    else end(room);
    for (auto layer : {"stains", "effects", "front"}) room.layer(layer)->visible = !on;
    room.layer("edit")->visible = on;
    wrapper_.edit_mode = on;
}

void room_decoration::begin(room_object& room) {
    is_on_ = true;
    wrapper_.close_shelf();
    for (room_item* item : room.moveable_objects.all()) {
        if (item->as_hero()) continue;
        if (item->default_pos_on_edit) {
            item = &rebuild_item(*item, item->current_id, rebuilt::where_it_began);
            room.set_state(item->idx, item->state_entry(), true);
        }
        if (!item->dont_hide_on_edit) hide(*item);
    }
    const auto all = room.items_array;
    for (auto& [name, item] : all) {
        if (!item || item->leave_on_edit) continue;
        if (item->hide_on_edit) hide(*item);
        engine::guarded("shutting for decoration", [&] { shut(*item, false); });
    }
    for (auto& [name, item] : all)
        if (item) engine::guarded("on_edit", [&thing = *item] { thing.on_edit(true); });
    room.enable(false);
    add_buttons(room);
}

void room_decoration::end(room_object& room) {
    is_on_ = false;
    if (last_edit_button_) last_edit_button_->activate(false);
    last_edit_button_ = nullptr;
    for (auto& [name, item] : game_object::named<engine::ref<room_item>>(room.items_array)) {
        if (!item) continue;
        bring_back(*item);
        engine::guarded("on_edit", [&thing = *item] { thing.on_edit(false); });
    }
    room.enable(true);
    room.reorder_items();
}

void room_decoration::put_away_new(room_item& item) const {
    if (!is_on_ || !item.is_moveable || item.dont_hide_on_edit) return;
    end_fall(item);
    hide(item);
}

void room_decoration::activate(edit_button& button) {
    if (last_edit_button_ && last_edit_button_ != &button) last_edit_button_->activate(false);
    last_edit_button_ = button;
}

void room_decoration::add_buttons(room_object& room) {
    engine::group& layer = *room.layer("edit");
    for (const auto& [name, link] : def_shop_item_links::room(room.room_name)) {
        room_item* item = room.find(name);
        if (!item || room.item("edit_" + name) || def_shop_items::list(link.def, link.item_id).size() < 2) continue;
        const engine::point at = layer.to_local(item->to_content({}));
        auto& button = room.game_object::add_item<edit_button>("edit_" + name, layer, room, *this, name, link);
        button.x = at.x + link.x, button.y = at.y + link.y;
    }
}

room_item* replace_item(room_object& room, const std::string& name, int variant) {
    room_item* old = room.find(name);
    if (!old) return log_room("ERROR: NO ITEM FOUND", name), nullptr;
    const unnoted another_look;
    const bool was_on = old->is_on;
    room_item& fresh = rebuild_item(*old, variant);
    shut(fresh, was_on);
    const auto master = def_shop_item_links::master_of(room.room_name, name);
    const auto* look = master.link ? def_shop_items::find(master.link->def, master.link->item_id, variant) : nullptr;
    fresh.on_edit(
        true, true,
        look && (look->price <= 0 || lib_database::is_item_owned(master.link->def, master.link->item_id, variant)));
    room.reorder_items();
    room.reorder_items_in_containers();
    room.reorder_room();
    return &fresh;
}
