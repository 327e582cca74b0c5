/*
 * Builds a room from its layout, keeps lists of its items by what they can do, and notes their
 * changes in the room's saved state. The constructor stacks the layers and then builds the items,
 * spread over frames when a `built` callback waits for them, otherwise before it returns. add_item
 * enters an item in the lists, and remove_item_from_arrays takes it out again. Entries of single
 * items mostly pass through set_state, which also keeps the roster of heroes in step. Dropped
 * items travel through the front layers and end on the floor, where depth decides their order.
 */
#include "game/rooms/room_object.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "game/frame/services/heroes.hpp"
#include "game/rooms/debug_draw.hpp"
#include "game/rooms/falls.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_log.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/rooms/unnoted.hpp"

using engine::json;
using engine::point;

namespace {

constexpr double build_time = 30;      // ms of a step for building items
constexpr std::size_t portion = 25;    // at most so many of them, also where clocks wait for the step

// From the bottom of the stage to its top.
constexpr auto layer_names = {
    "inside_edit", "back4", "back3", "back2", "back1", "back0", "middle2", "middle1", "middle0", "stains", "floor",
    "front2", "front1", "effects", "front0",  // what is carried
    "front",                                  // what falls
    "edit"};

}  // namespace

room_object::room_object(const room_layout& layout, room_wrapper& wrapper, building how)
    : layout(layout), room_name(layout.room_name), wrapper_ref(wrapper), state(layout.room_name), how_(std::move(how)) {
    room_log_tag = "LIB ITEMS " + room_name;
    for (const char* name : layer_names) add_layer(name).name = name;
    layer("inside_edit")->visible = layer("edit")->visible = false;

    engine::events::listen(*this, "system", [this](const engine::event& event) {
        // Kept as json, so an event without a type, or with one that isn't a string, simply
        // compares unequal.
        const json type = event.fields.value("type", json());
        if (type == "applicationSuspend" || type == "applicationExit") save_state();
    });
    if (how_.built) engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { build_some(); });
    else while (!loading_finished) build_some();
}

// ---- building ----

void room_object::build_some() {
    const auto& placements = layout.room_items_def;
    const double began = engine::clock::steady_ms();
    const std::size_t before = built_;
    // The first item of a step is built whatever it costs, so slow items can't stall the building.
    // With a callback and items of 20 ms each, the check passes at 20 ms and fails at 40: two in
    // this step. Without one only the portion counts: 60 placements take steps of 25, 25 and 10.
    while (built_ < std::min(before + portion, placements.size()) &&
           (built_ == before || !how_.built || engine::clock::steady_ms() - began <= build_time)) {
        // Counted before it is built, so an item that fails or is skipped isn't tried again in the
        // next step.
        const item_placement& next = placements[built_++];
        const json* kept = state.find(next.name);
        if (kept && kept->value("gone", json()) == true) continue;  // thrown away
        engine::guarded("building an item", [&] { add_item(next, 0, how_.built != nullptr); });
    }
    // The share of this step, not the total: 25 of 60 placements report about 0.42, and the shares
    // add up to 1. An empty layout reports nothing, which avoids dividing by zero, and goes
    // straight on to finish_building.
    if (how_.progress && !placements.empty()) how_.progress(float(built_ - before) / float(placements.size()));
    if (built_ == placements.size()) finish_building();
}

void room_object::finish_building() {
    loading_finished = true;
    engine::events::each_frame(*this, engine::events::moment::enter_frame,
                               [this] { heroes.step(), drag.update_move(); });
    if (how_.built) how_.built();
}

void room_object::post_create_next_frame() {
    // Runs over a copy of the map, because a hook may add or remove items and so invalidate the
    // iteration.
    for (auto& [name, item] : named<engine::ref<room_item>>(items_array))
        if (item) engine::guarded("post_create_next_frame", [&made = *item] { made.post_create_next_frame(); });
}

room_item* room_object::find(std::string_view idx) const {
    auto found = items_array.find(idx);
    return found == items_array.end() ? nullptr : found->second.get();
}

// Builds one item and makes it known to the room. A name that is already taken by another item
// returns that item unchanged; one taken by a mere part is taken over. The order matters: the item
// is registered and held by the room before it goes into its parent, which must exist by then, and
// post_add_item comes last, when lists, saved calls and enabling are done.
room_item* room_object::add_item(const item_placement& placement, int variant, bool restoring) {
    const utils::risky_step step("build " + placement.name);
    if (room_item* there = find(placement.name); there && !there->is_part) {
        log_room("ERROR: CREATING DUPLICATE ITEM", placement.name);
        return there;
    }
    // A placement with an unknown layer goes straight into the room's own group.
    engine::group* in = layer(placement.layer);
    auto& made = (in ? *in : *this).add<room_item>(placement, room_item::source{*this, variant, restoring});
    made.x_scale = placement.scale_x, made.y_scale = placement.scale_y;
    made.rotate_group->rotation = placement.rotation;
    items_array[made.idx] = made;
    made.move_to(this);
    if (made.is_moveable) made.pos = ++moveable_counter;   // the latest stands in front, also in what holds it
    if (!placement.default_parent.idx.empty()) put_into_parent(made, placement);
    // Added only after the item went into its parent, so the offset counts in the coordinates of
    // the group where it ended up.
    made.x += made.item_offset_x, made.y += made.item_offset_y;

    if (made.is_container || made.is_char_container) container_objects.add(made);
    if (made.is_moveable) moveable_objects.add(made);
    if (made.is_char_door) char_door_objects.add(made);
    if (made.is_bin) bin_objects.add(made);
    if (made.drop_check) obstacle_objects.add(made);
    if (!placement.type.empty()) item_types[placement.type].add(made);
    follow_scroll(made);
    if (!made.count_idx.empty()) ++counters[made.count_idx];
    // The ordinary calls come first, then those of `restore_last`, which may build on them.
    if (!loading)  // another look of what the room knows
        for (bool last : {false, true}) made.recall(last);
    // During building this is left out; `enable` reaches the items that the room holds when it is
    // called.
    if (loading_finished && enabled_) made.enable(true);
    wrapper_ref.decoration.put_away_new(made);
    made.post_add_item();
    if (placement.data.value("dbg", false)) debug_draw::coordinates(made);
    return &made;
}

// An item of the layout that has the same name goes before it.
void room_object::add_part(room_item& part) {
    // try_emplace leaves an existing entry alone, whereas add_item overwrites that of a part. So
    // the layout's item wins, whichever of the two comes first.
    items_array.try_emplace(part.idx, part);
    follow_scroll(part);
}

// Looks at the hook and the flag once, when the item is added, so the installers of its kind must
// have set them by then.
void room_object::follow_scroll(room_item& item) {
    if (item.pos_update.present()) pos_update_items_.add(item);
    if (item.pos_sound) sound_update_items_.add(item);
}

// Through the container's opening what can be taken out again, straight into the layer what belongs to the parent.
void room_object::put_into_parent(room_item& item, const item_placement& placement) {
    room_item* parent = find(placement.default_parent.idx);
    if (!parent)
        return engine::report_error("the parent of " + item.idx + " doesn't exist: " + placement.default_parent.idx);
    engine::group* into = parent->layer(placement.default_parent.layer);
    // Goes in as content only if it can be moved, is meant for "inside" and the parent has an
    // insert_item hook; all else becomes a fixed piece of the parent.
    const bool as_content =
        item.is_moveable && placement.default_parent.layer == "inside" && parent->insert_item.present();
    if (as_content) {
        // The layout gives the place in the coordinates of the target layer, but the item still
        // lies in a layer of the room when the hook gets it. If the target's origin is at (300,
        // 100), unscaled, and the room layer's at (0, 0), then (10, 20) becomes (310, 120).
        const point at = item.parent()->to_local((into ? *into : *parent).to_content({item.x, item.y}));
        item.x = at.x, item.y = at.y;
        parent->insert_item(item, insert_request{.no_anim = true, .layer = into});
    } else if (into) {
        into->insert(item);
        item.move_to(parent);
        if (parent->hide_shadows) item.set_shadow(false);
    }
}

// Made of the prefix and the game time in ms: "ball_1200", or if that is taken "ball_1200_1", then
// "ball_1200_2". The name is only chosen, not reserved; until the caller uses it, a second call
// may return the same.
std::string room_object::get_unique_idx(std::string_view prefix, const game_object* holder) const {
    const std::string base = std::string(prefix) + "_" + std::to_string(std::llround(engine::clock::game_ms()));
    std::string idx = base;
    auto is_taken = [&] {  // also by what the file still has to bring back
        return items.contains(idx) || items_array.contains(idx) || state.find(idx) ||
               (holder && holder->items.contains(idx));
    };
    for (int n = 1; is_taken(); ++n) idx = base + "_" + std::to_string(n);
    return idx;
}

// ---- leaving ----

void room_object::remove_item_from_arrays(room_item& item) {
    for (auto* list : {&container_objects, &moveable_objects, &obstacle_objects, &bin_objects, &char_door_objects})
        list->remove(item);
    if (hero_item* hero = item.as_hero()) heroes.character_objects.remove(*hero);
    // The name may belong to another item, as when a part is called like an item of the layout;
    // that entry must stay.
    if (find(item.idx) == &item) items_array.erase(item.idx);
    for (auto& [name, part] : item.items)  // what was put into it stays known
        if (auto* nested = dynamic_cast<room_item*>(part.get()); nested && nested->is_part)
            remove_item_from_arrays(*nested);
}

void room_object::destroy_and_remove_item(room_item& item) {
    // The holder ends the item only if it lists this very one under the name; otherwise it might
    // end a namesake.
    if (item.held_by && item.held_by->item(item.idx) == &item) item.held_by->destroy_item(item.idx);
    else item.destroy();
}

// Forgets the item and, recursively, what it holds as content; the objects themselves live on. As
// set_state isn't forced, the entries stay while the room is loading or unnoted. Forgetting
// doesn't mean thrown away: build_some builds an item of the layout again unless its entry has
// "gone" set to true.
void room_object::remove_from_state(room_item& item) {
    log_room("Remove from state:", item.idx);
    set_state(item.idx, nullptr);
    remove_item_from_arrays(item);
    for (auto& [name, part] : named<engine::ref<engine::display_object>>(item.items))
        if (auto* held = dynamic_cast<room_item*>(part.get());
            held && (held->is_moveable || held->parent() == item.layer("inside")))
            remove_from_state(*held);
}

void room_object::destroy() {
    if (is_destroying) return;
    drag.move_room(false);
    // Must come before the flag: from then on set_state refuses everything, so that items ending
    // with the room can't change their entries.
    save_state();
    is_destroying = true;
    game_object::destroy();
}

// ---- the state ----

void room_object::set_state(std::string_view idx, json part, bool force) {
    // `force` gets past loading and unnoted, but not past the destruction of the room.
    if (is_destroying || idx.empty() || (!force && (loading || unnoted::now()))) return;
    // Taken before the change, for the comparison below. A null part forgets the entry, anything
    // else is merged into it.
    const bool was_there = state.find(idx), is_there = !part.is_null();
    if (is_there) state.merge(idx, std::move(part));
    else state.forget(idx);
    constexpr std::string_view hero_prefix = "character_";
    if (!idx.starts_with(hero_prefix)) return;
    // "character_12" means the hero with id 12 in the roster.
    hero_record* hero = services::lib_inventory.find(std::atoi(idx.data() + hero_prefix.size()));
    // Saves both files only when something about his whereabouts changed. If hero 12 is already
    // listed here and his entry merely gets a new position, both sides are true and it ends here;
    // if the entry is new or was forgotten, it goes on.
    if (!hero || (was_there == is_there && (hero->current_room == room_name) == is_there)) return;
    hero->current_room = is_there ? room_name : "";
    services::lib_inventory.save_data();
    state.save();  // room and roster agree about him, also when the game is killed now
}

// Gives a copy, so changes to it must be handed back through set_state. Null stands for no entry.
json room_object::get_state(std::string_view idx) const {
    const json* entry = state.find(idx);
    return entry ? *entry : json();
}

// Numbers the moveable items anew from 1 without changing their order: 3, 7, 7, 20 become 1, 2, 3,
// 4, and the stable sort keeps equals as they were listed. The counter ends at the highest number,
// so the next item added stands in front again.
void room_object::recalc_pos() {
    auto items = moveable_objects.all();
    std::ranges::stable_sort(items, {}, &room_item::pos);
    moveable_counter = 0;
    for (room_item* item : items) {
        item->pos = ++moveable_counter;
        const json* kept = state.find(item->idx);
        // Only a place that was already saved gets the new number; an item without one must not
        // seem to have been placed.
        if (!kept || !kept->contains("position")) continue;
        json position = kept->at("position");
        position["pos"] = item->pos;
        state.merge(item->idx, {{"position", std::move(position)}});
    }
}

// ---- landing and depth ----

void room_object::drop_item(room_item& item, float y, std::optional<float> x, bool no_anim) {
    // A fall still under way would go on pulling the item towards its old goal.
    item.cancel_transition("drop");
    item.cancel_transition("drop_x");
    if (item.parent()->parent() != this) layer("front0")->insert_in_place(item);  // still seen in what it came out of
    // The goal is given in content coordinates, while the item moves in those of its parent.
    // Without x it keeps its own and comes straight down.
    const point now = item.to_content({});
    const point to = item.parent()->to_local({x.value_or(now.x), y});
    if (no_anim) {
        item.x = to.x, item.y = to.y;
        item.p_x = to.x, item.p_y = to.y;
        layer("floor")->insert(item);
        reorder_items(item.idx, to.y);
        return item.after_drop();
    }
    const fall_plan plan = plan_fall({item.x, item.y}, to, now.y < y, {.bounces = !item.dont_bounce_on_drop});
    layer("front")->insert(item);
    // While it falls the item is drawn in "front", above the other room layers except "edit". This
    // puts it back among the things on the floor, at the depth of its landing place.
    auto stands = [this, &item, to] {
        layer("floor")->insert(item);
        reorder_items(item.idx, to.y);
    };
    start_fall(item, to, plan, stands, [&item] { item.after_drop(); });
}

void room_object::reorder_items(std::string_view idx, std::optional<float> y) {
    debug_draw::clear();
    order_by_depth(*layer("floor"), idx, y);
}

void room_object::reorder_items_in_containers() {
    for (room_item* container : container_objects.all())
        engine::guarded("reorder_items", [&] { container->reorder_items(); });
}

// Restores the layout's order in the layers other than "floor", which is ordered by depth. Each
// item in turn goes to the front, so the last one named ends on top; what starts inside a parent
// is passed over.
void room_object::reorder_room() {
    for (const item_placement& placement : layout.room_items_def)
        if (placement.default_parent.idx.empty() && placement.layer != "floor")
            if (room_item* item = find(placement.name)) item->to_front();
}

// Made at the first call and found by its name afterwards, for which move_to has to list it among
// the room's items. It bypasses add_item, so it gets no place number, no saved calls and no entry
// in the lists filled there.
room_item& room_object::floor_probe() {
    const std::string name = "tmp_floor_object";
    if (room_item* probe = item<room_item>(name)) return *probe;
    item_placement placement;
    placement.name = name;
    auto& probe = layer("floor")->add<room_item>(placement, room_item::source{*this});
    probe.move_to(this);
    probe.insert_width = 100;
    probe.add_item<engine::rectangle>("probe", probe, 1, 1).visible = false;
    return probe;
}

// ---- the player's view ----

void room_object::enable(bool on) {
    // Remembered for the items that add_item brings later. The loop runs over a copy, since
    // enabling may change what the room holds.
    enabled_ = on;
    for (auto& [name, part] : named<engine::ref<engine::display_object>>(items))
        if (auto* item = dynamic_cast<room_item*>(part.get())) item->enable(on);
}

void room_object::on_position_update(float fraction) {
    for (room_item* item : pos_update_items_.all()) engine::guarded("pos_update", [&] { item->pos_update(fraction); });
    for (room_item* item : sound_update_items_.all()) item->sound_pos_update();
    for (hero_item* hero : heroes.character_objects.all()) hero->sound_pos_update();
}

// Written directly, so neither loading nor unnoted holds it back as they do in set_state.
void room_object::slide_touch_ended() { state.set_value("room_position", wrapper_ref.position()); }
