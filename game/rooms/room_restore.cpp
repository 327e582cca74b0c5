/*
 * Rebuilds a room from its saved entries in several passes over one list. Items with a saved
 * position are first taken out of the holders they are in, then each is found or made, given its
 * state and put where its entry says; one whose holder didn't take it waits in `without_parent_`
 * for a second try when the rest stand. Layout items that are not in `restored_` by then are
 * dropped where they are. The scroll place and a hero carried over from another room come last.
 */
#include "game/rooms/room_restore.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/frame/services/heroes.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/fall_in_front.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/lib_items.hpp"
#include "game/rooms/room_log.hpp"
#include "game/rooms/room_wrapper.hpp"

using engine::json;
using engine::point;
using engine::touch_phase;

namespace {

// What no room can hold counts as missing.
float number(const json& record, const char* key, float otherwise, float most = 1e9f) {
    auto found = record.find(key);
    if (found == record.end() || !found->is_number()) return otherwise;
    const double value = found->get<double>();
    return std::abs(value) <= most ? float(value) : otherwise;
}

// Nothing is kept so large or so small that nobody can see it.
float scale(const json& record, const char* key) {
    // Only the size is judged, so a mirrored -1 passes, while 0.005, 25 and a missing key all
    // become 1.
    const float kept = number(record, key, 1, 10);
    return std::abs(kept) < 0.01f ? 1 : kept;
}

std::string text(const json& record, const char* key) {
    auto found = record.find(key);
    return found != record.end() && found->is_string() ? found->get<std::string>() : "";
}

bool flag(const json& record, const char* key) { return record.value(key, json()) == true; }

// Every item that is in nothing has its place right of the room's left end.
bool is_damaged(const json& position) {
    if (!position.is_object()) return true;
    for (auto axis : {"x", "y"})
        if (position.contains(axis) && !position[axis].is_number()) return true;
    // A position without an x passes through the fallback of 1. An x of 0 condemns the entry only
    // if it names neither holder nor layer.
    return number(position, "x", 1) <= 0 && text(position, "parent_idx").empty() && text(position, "layer").empty();
}

// As if the player had picked it up there and let it go.
void pick_and_drop(room_item& item, point at, std::optional<float> ground = {}) {
    for (auto phase : {touch_phase::began, touch_phase::ended}) {
        item_event event;
        event.phase = phase;
        event.x = event.x_start = at.x, event.y = event.y_start = at.y;
        event.item = &item;
        event.forced = event.no_anim = true;
        event.ground = ground;
        item.on_move(event);
    }
}

}  // namespace

void room_restore::run() {
    engine::scenes::set_variable("is_restoring", true);
    read_entries();
    // All are taken out before the first is put back, so that no holder is still filled with what
    // belongs elsewhere when its own contents arrive.
    each("taking an item out of its holder", [this](const saved& from) { detach(from); });
    each("restoring an item", [this](const saved& from) { restore(from); });
    each("recalling what comes last", [this](const saved& from) {
        if (room_item* item = room_.find(from.idx); item && item->recall(true)) restored_.insert(from.idx);
    });

    // The drops below must reach the state, and the room ignores writes while `loading` is set. It
    // is set again for post_restore() and what follows.
    room_.loading = false;
    for (const auto& lost : without_parent_)
        engine::guarded("finding a place", [&] { if (lost.first) find_place(*lost.first, lost.second); });
    drop_the_rest();
    room_.loading = true;
    each("post_restore", [this](const saved& from) {
        if (room_item* item = room_.find(from.idx)) item->post_restore();
    });
    scroll();
    engine::guarded("welcoming the carried hero", [this] { welcome_carried_hero(); });
    engine::scenes::set_variable("is_restoring", false);
}

// What fails for one thing costs the others nothing: the player must get into his room, today and at every start.
void room_restore::each(const char* doing, const std::function<void(const saved&)>& work) {
    // The guard is around one entry and not around the loop, so later passes still visit an entry
    // that failed in this one.
    for (const saved& from : entries_) engine::guarded(doing, [&] { work(from); });
}

// ---- the file ----

void room_restore::read_entries() {
    const json entries = room_.state.items();
    for (const auto& [idx, entry] : entries.items()) {
        if (!entry.is_object()) continue;
        if (entry.contains("position") && is_damaged(entry["position"])) {
            log_room("ERROR: saved coords are incorrect for item", idx);
            room_.state.forget(idx);
            continue;
        }
        entries_.push_back({idx, entry, text(entry.value("position", json::object()), "parent_idx")});
    }
    // Depths need the whole list, as a holder may be read after its contents. Entries that form a
    // loop leave the list, but not the state; equal depths keep their order.
    for (saved& item : entries_) item.depth = depth_of(item);
    std::erase_if(entries_, [](const saved& item) { return item.depth < 0; });
    std::ranges::stable_sort(entries_, {}, &saved::depth);
}

// -1: it would be inside itself.
int room_restore::depth_of(const saved& item) const {
    int depth = 0;
    // Climbs until a holder is in nothing or has no entry. With a cup in a box in a cupboard, all
    // saved, the cup gets 2, the box 1, the cupboard 0. The bound is for a thing that hangs on a
    // loop without being part of it: with three entries, two inside each other and the third in
    // one of them, the third stops at 4 and is sorted last.
    for (const saved* next = &item; !next->parent_idx.empty() && depth <= int(entries_.size()); ++depth) {
        auto parent = std::ranges::find(entries_, next->parent_idx, &saved::idx);
        if (parent == entries_.end()) break;
        next = &*parent;
        if (next != &item) continue;
        utils::logEvent("resursive_overflow", {{"resursive_overflow", room_.room_name + item.idx}});
        return -1;
    }
    return depth;
}

// ---- items ----

void room_restore::detach(const saved& from) {
    room_item* item = room_.find(from.idx);
    // An entry without a position leaves the item in the holder that the layout gave it.
    if (!item || !from.entry.contains("position") || item->parent_idx.empty()) return;
    room_.drag.take_out(*item, false);
    item->set_shadow(true);
    room_.insert(*item);
}

hero_item* room_restore::bring_hero(const saved& from) {
    const json& table = from.entry["char_table"];
    const int id = table.is_object() ? int(number(table, "id", 0)) : 0;
    const hero_record* record = services::lib_inventory.find(id);
    // The hero's record decides where he is, not this entry: once it names another room he isn't
    // made here, or he would stand in both.
    if (!record || record->current_room != room_.room_name) return nullptr;
    const json position = from.entry.value("position", json::object());
    hero_item* hero =
        room_.heroes.add_character(id, number(position, "x", 0), number(position, "y", 0), flag(table, "is_sitting"));
    if (hero) hero->character.check_load_potion();
    return hero;
}

room_item* room_restore::find_or_make(const saved& from) {
    if (room_item* item = room_.find(from.idx)) return item;
    if (from.entry.contains("char_table")) return bring_hero(from);
    const std::string id = text(from.entry, "id"), def = text(from.entry, "def");
    if (id.empty() || !item_definitions::of(def.empty() ? room_.room_name : def).knows(id)) return nullptr;
    json entry = from.entry;
    // Struck from the copy, so that the new item doesn't take them from the save; `from.entry`
    // stays whole.
    for (auto authors_own : {"add_functions", "callbacks", "properties", "controls", "scale_x", "scale_y"})
        entry.erase(authors_own);
    if (entry.contains("scale")) entry["scale"] = number(entry, "scale", 1, 10);
    item_placement placement = entry;
    placement.name = from.idx;
    room_item* item = room_.add_item(placement);
    item->pos = int(number(from.entry, "pos", float(item->pos)));
    return item;
}

void room_restore::restore(const saved& from) {
    room_item* item = find_or_make(from);
    if (!item) return log_room("WARNING: No item found to restore", from.idx);
    hero_item* hero = item->as_hero();
    // Such a hero gets no place from the file; the carried one is brought in at the end by
    // welcome_carried_hero().
    if (hero && (hero->in_inventory || hero->hero_id == lib_items::char_to_next_room))
        return room_.state.forget(from.idx);

    if (item->recall()) restored_.insert(from.idx);
    // Guarded apart, so that on_restore() is still called when the placing fails.
    if (from.entry.contains("position"))
        engine::guarded("putting an item in its place", [&] { put_in_place(*item, from); });
    item->on_restore();
}

bool room_restore::put_into(room_item& item, room_item* parent) {
    return parent && parent->insert_item(item, insert_request{.no_anim = true});
}

void room_restore::put_in_place(room_item& item, const saved& from) {
    const json& position = from.entry["position"];
    item.cancel_transition("drop");
    item.cancel_transition("drop_x");
    item.before_restore();
    const bool held =
        !from.parent_idx.empty() && (item.rotate_group->rotation = 0, put_into(item, room_.find(from.parent_idx)));
    if (!held) {
        engine::group* layer = room_.layer(text(position, "layer"));
        (layer ? *layer : *room_.layer("floor")).insert(item);
        item.move_to(&room_);
        item.after_drop(true);
        if (!from.parent_idx.empty()) without_parent_.emplace_back(item, from);
    }
    // Written after the insertion, so that the saved values have the last word. Outside a holder x
    // is kept within the room: with `room_max_x` at 2000, a saved 2300 becomes 2000, and `p_x`
    // gets the same.
    item.x = number(position, "x", 0), item.y = number(position, "y", 0);
    if (!held) item.x = std::clamp(item.x, 0.0f, room_.layout.room_max_x);
    item.p_x = item.x, item.p_y = item.y;
    if (position.contains("depth")) item.reorder_y = number(position, "depth", item.y);
    item.rotate_group->rotation = number(position, "r", item.rotate_group->rotation);
    item.p_r = item.rotate_group->rotation;
    item.x_scale = scale(position, "xScale"), item.y_scale = scale(position, "yScale");
    item.alpha = number(position, "alpha", 1);
    item.pos = int(number(position, "pos", float(item.pos)));
    // The counter must not fall behind a saved `pos`: with 4 counted and 7 saved it goes to 7, so
    // that later drops can be numbered above it.
    room_.moveable_counter = std::max(room_.moveable_counter, item.pos);
    // Reached only if all before it went well; otherwise drop_the_rest() can still drop an item of
    // the layout.
    restored_.insert(from.idx);
    item.set_shadow(item.shadow_mode());
}

// Its holder came later than itself, or is gone: then it falls from where it last was. What a hero had at his mouth
// falls in front of him.
void room_restore::find_place(room_item& item, const saved& from) {
    const json& position = from.entry["position"];
    room_item* holder = room_.find(from.parent_idx);
    if (put_into(item, holder)) {
        item.y = number(position, "y", item.y);
        return;
    }
    // The entry's x and y count from the holder, these from the room; without them the item falls
    // from where put_in_place() left it.
    item.x = number(position, "room_x", item.x), item.y = number(position, "room_y", item.y);
    if (item.as_hero()) return item.let_go();
    const bool from_mouth = holder && holder->as_hero();
    pick_and_drop(item, item.to_content({}), from_mouth ? std::optional(in_front_of(*holder)) : std::nullopt);
}

// ---- what the file doesn't know ----

void room_restore::drop_the_rest() {
    for (const item_placement& placement : room_.layout.room_items_def) {
        room_item* item = room_.find(placement.name);
        if (!item || restored_.contains(placement.name) || !item->is_moveable) continue;
        engine::guarded("dropping an item", [&] { drop_in_place(*item); });
    }
}

void room_restore::drop_in_place(room_item& item) {
    if (item.in_container) return item.save();  // there it lies, whoever stands before it
    const bool shadow = item.shadow_mode();
    const int pos = item.pos;
    pick_and_drop(item, item.to_content({}));
    item.pos = pos;                        // the player's last drop stays in front
    item.set_shadow(shadow);
}

void room_restore::scroll() {
    const json kept = room_.state.value("room_position");
    // A forced place beats the kept one, which beats the default; with none of them the room stays
    // where it is.
    std::optional<float> place = room_.layout.force_room_position;
    if (!place && kept.is_number()) place = kept.get<float>();
    if (!place) place = room_.layout.default_room_position;
    if (!place) return;
    room_.wrapper_ref.scroll_to(*place);
    if (!room_.layout.force_room_position)
        room_.wrapper_ref.scroll_to(room_.wrapper_ref.position());  // the screen may have been another
}

void room_restore::welcome_carried_hero() {
    // Cleared at once, so that the next room doesn't welcome him again. restore() still compares
    // hero ids with it, so this must come after the entries.
    const int id = std::exchange(lib_items::char_to_next_room, 0);
    hero_record* record = services::lib_inventory.find(id);
    if (!record) return;
    record->current_room = room_.room_name;
    const float scrolled = room_.wrapper_ref.back().x;
    // The middle of what is on screen: scrolled to -600 with 1000 visible gives 600 + 500 = 1100.
    point at{std::abs(scrolled) + room_.wrapper_ref.visible_width() / 2, 150};
    float side = 1;
    // Keys that the wish lacks keep the values from above. It is left standing here; the scene's
    // set_wrapper_pos() reads it too and clears it.
    if (const json wish = engine::scenes::variable("wish_def"); wish.is_object()) {
        at = {number(wish, "x", at.x), number(wish, "y", at.y)};
        side = number(wish, "direction", 1);
    } else if (const auto& door = room_.layout.entrance; door.direction != 0 && scrolled == 0) {
        at = {float(engine::random_int(int(door.x[0]), int(door.x[1]))),
              float(engine::random_int(int(door.y[0]), int(door.y[1])))};
        side = door.direction;
    }
    hero_item* hero = room_.heroes.add_character(id, at.x, at.y);
    if (!hero) return;
    room_.layer("floor")->insert(*hero);
    hero->x = at.x, hero->y = at.y;
    hero->x_scale = side;
    hero->from_prev_room = true;
    hero->character.check_load_potion();
    hero->let_go();
}
