#include "game/rooms/room_item.hpp"

#include <algorithm>
#include <set>

#include "game/frame/sounds.hpp"
#include "game/rooms/containers.hpp"
#include "game/rooms/installers.hpp"
#include "game/rooms/item_parts.hpp"
#include "game/rooms/item_variants.hpp"
#include "game/rooms/loudness.hpp"
#include "game/rooms/room_callbacks.hpp"
#include "game/rooms/room_log.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/solid_parts.hpp"

using engine::json;

namespace {

bool removes_all(const json& values) { return values.is_object() && values.value("remove_all", false); }

// The placement's values over the definition's; "remove_all" leaves none.
json merged(const json& definition, const json& placement, const char* key) {
    json result = definition.is_object() && !removes_all(definition) ? definition : json::object();
    auto own = placement.find(key);
    if (own == placement.end()) return result;
    if (removes_all(*own)) return json::object();
    result.update(*own);
    return result;
}

}  // namespace

room_item::room_item(item_placement placement, const source& from)
    : params(std::move(placement)),
      is_part(from.parent),
      room_ref(from.room),
      held_by_(from.parent),
      parent_obj_(from.parent) {
    room_object& room = from.room;
    id = params.id;
    idx = name = params.name;

    const item_definitions& kinds = item_definitions::of(params.def.empty() ? room.room_name : params.def);
    int variant = 1;
    if (kinds.variants(id) > 1) {
        const auto choice =
            item_variants::choose(room.room_name, params, from.parent ? from.parent->id : "", from.variant);
        current_id = choice.current_id;
        variant = choice.definition;
    }
    const item_definition& definition = kinds.find(id, variant);
    patterns_ = definition.patterns;

    properties = merged(definition.properties, params.data, "properties");
    read(properties);
    if (const json kept = room.get_state(idx); kept.is_object()) save_params = kept.value("params", json::object());
    if (count_idx.empty()) count_idx = definition.count_idx.empty() ? params.count_idx : definition.count_idx;
    json callbacks = merged(definition.callbacks, params.data, "callbacks");
    callbacks.erase("remove_all");
    callbacks.get_to(callbacks_);
    const json controls = merged(definition.controls, params.data, "controls");
    for (const auto& [key, value] : controls.items()) control_data.set(key, value);

    part_data_ = build_parts(*this, definition, from);
    if (engine::group* turning = layer("rotate_group")) rotate_group = turning;
    x = params.x, y = params.y;
    shadow_.attach(layer("shadow"));
    if (!removes_all(definition.callbacks) && !removes_all(params.data.value("callbacks", json())))
        room.drag.listen_to(*this);

    replays["open"] = replay::from([this](const json& state) {
        if (!state.is_array()) return open(state.get<bool>(), true);
        for (int door = 0; door < int(state.size()); ++door) open_door(door, state[door].get<bool>(), true);
    });
    replays["turn"] = replay::from([this](bool on) { turn(on, true); });
    install(params.data.contains("add_functions") ? params.data["add_functions"].get<std::vector<std::string>>()
                                                  : definition.add_functions);
    if (!insert_item.present()) {
        if (is_container) add_container_functions(*this);
        else if (is_char_container) add_char_container_functions(*this);
    }
    if (is_food) on_touch = [this](const item_event& event) {
        room_ref->feeding.food_touch(event);
        super_on_touch(event);
    };
    if (is_moveable || is_snapable || definition.touchable || params.touchable) {
        // What else hangs on it, such as a price, leaves the thing itself its taps.
        const bool parts_listen = std::ranges::any_of(definition.parts, [this](const json& drawn) {
            const auto* made = item(drawn.at("name").get_ref<const std::string&>());
            return made && made->touch;
        });
        if (!parts_listen) listen_on(*this);
    }
    if (is_moveable || is_snapable) set_bounds();
    if (!from.restoring && post_create_next_frame.present())
        create_timer("post_create_delay", 0, [this] { post_create_next_frame(); });
}

// Every on_destroy that an installer sets is kept; of the hooks each belongs to one behaviour. What both modules find
// among the shared behaviours is installed once. What a table asks for may also be a behaviour of the common kinds.
void room_item::install(const std::vector<std::string>& add_functions) {
    std::vector<std::string> names = {"add_" + id + "_functions"};
    names.insert(names.end(), add_functions.begin(), add_functions.end());
    std::vector<std::string_view> modules = {room_ref->room_name};
    if (!params.def.empty()) modules.insert(modules.begin(), params.def);

    std::set<installer> installed;
    const auto add = [&](std::string_view module, const std::string& name) {
        const installer found = find_installer(module, name);
        if (!found || !installed.insert(found).second) return;
        static int fillers = 0;
        const int before = hooks_replaced, outer = std::exchange(hook_filler, ++fillers);
        found(*this);
        hook_filler = outer;
        if (hooks_replaced != before)
            engine::report_error(id + ": " + name + " takes a hook that another behaviour has set");
        if (on_destroy) super_on_destroys_.push_back(std::exchange(on_destroy, {}));
    };
    for (std::string_view module : modules)
        for (const std::string& name : names) add(module, name);
    for (const std::string& name : add_functions)
        if (std::ranges::none_of(modules, [&](std::string_view module) { return find_installer(module, name); }))
            add("common", name);
}

void room_item::report_missing(std::string_view part) const {
    const std::string name(part), &room = room_ref->room_name;
    const char* const table = item_definitions::of(room).knows(id) ? "/items.json: " : "/layout.json: ";
    throw std::runtime_error("data/rooms/" + room + table + id +
                             (item(part) ? "'s part " + name + " is of another type" : " has no part " + name));
}

void room_item::report_missing_state() const {
    throw std::runtime_error(id + " lacks a behaviour that others count on: look at its \"add_functions\"");
}

void room_item::report_second_owner() const {
    throw std::runtime_error(id + " has two behaviours that keep a state of the same type");
}

bool room_item::is_called(std::string_view name) const {
    return name == id || name == idx || std::ranges::find(patterns_, name) != patterns_.end();
}

bool room_item::accepts(const room_item& thing) const {
    const auto lists = [&thing](const std::vector<std::string>& names) {
        return std::ranges::any_of(names, [&thing](const std::string& name) { return thing.is_called(name); });
    };
    const auto &only = control_data.insertable_items, &never = control_data.not_insertable_items;
    return (only.empty() || lists(only)) && !lists(never);
}

const json& room_item::part_data(std::string_view part) const {
    static const json nothing = json::object();
    auto found = part_data_.find(part);
    return found == part_data_.end() ? nothing : found->second;
}

void room_item::listen_on(engine::display_object& part) {
    part.touch = [this](const engine::touch_event& event) { return take_touch(event); };
}

void room_item::destroy() {
    if (!alive()) return;
    room_object& room = *room_ref;
    shadow_.stop();
    if (auto counter = room.counters.find(count_idx); counter != room.counters.end() && counter->second > 0)
        --counter->second;
    for (auto& handler : std::exchange(super_on_destroys_, {})) handler();
    room.remove_item_from_arrays(*this);
    for (auto& [type, state] : std::exchange(own_, {})) engine::bury(std::move(state));
    game_object::destroy();
    if ((is_food || was_food) && !room.is_destroying) engine::events::dispatch({"check_food"});
}

// Parts have no place of their own.
void room_item::move_to(game_object* holder, stay how) {
    if (held_by_ && held_by_->item(idx) == this) held_by_->items.erase(idx);
    held_by_ = holder;
    if (holder) holder->items[idx] = *this;
    if (how == stay::in_passing) return;
    parent_obj_ = dynamic_cast<room_item*>(holder);
    parent_idx_ = parent_obj_ && !is_part ? parent_obj_->idx : "";
    in_container_ = parent_obj_ && is_moveable;
}

void room_item::enable(bool on) {
    enabled = on;
    engine::guarded("on_enable", [&] { on_enable(on); });
    for (auto& [name, part] : named<engine::ref<engine::display_object>>(items))
        if (auto* item = dynamic_cast<room_item*>(part.get())) item->enable(on);
}

void room_item::report(std::string_view parameter) {
    auto callback = callbacks_.find(parameter);
    if (callback != callbacks_.end()) run_room_callback(callback->second, *this);
}

float room_item::full_alpha() const {
    const auto fade = transitions.find("appear");
    return fade == transitions.end() ? alpha : fade->second.end_of(alpha).value_or(alpha);
}

void room_item::appear() {
    if (visible) return;
    const float full = full_alpha();
    visible = true, alpha = 0;
    create_transition("appear", *this, {.alpha = full, .time = 150});
}

json room_item::state_entry() const {
    json position = {{"x", p_x.value_or(x)},
                     {"y", p_y.value_or(y)},
                     {"r", p_r ? *p_r : fixed_rotation.value_or(rotate_group->rotation)},
                     {"xScale", x_scale},
                     {"yScale", y_scale},
                     {"pos", pos},
                     {"alpha", full_alpha()}};
    if (reorder_y) position["depth"] = *reorder_y;
    add_holder(position);
    json entry = {{"id", id}, {"position", position}};
    if (!params.def.empty()) entry["def"] = params.def;
    return entry;
}

// With its place in the room, should the holder be gone at the next visit.
void room_item::add_holder(json& position) const {
    if (in_container) position["in_container"] = true;
    if (parent_idx.empty()) return;
    const engine::point in_room = room_ref->to_local(parent()->to_content({p_x.value_or(x), p_y.value_or(y)}));
    position["parent_idx"] = parent_idx;
    position["room_x"] = in_room.x, position["room_y"] = in_room.y;
}

// What can't be moved stands where the layout says, also when that changes.
void room_item::save() {
    if (is_moveable) room_ref->set_state(idx, state_entry());
}

void room_item::remember_call(std::string_view function, json arguments, remembering how) {
    if (!replays.contains(function))
        return engine::report_error(id + " remembers a call that isn't among its replays: " + std::string(function));
    json entry = {{"calls", {{function, std::move(arguments)}}}};
    if (how.restore_last) entry["restore_last"] = true;
    room_ref->set_state(idx, std::move(entry), how.force);
}

bool room_item::recall(bool last) {
    const json entry = room_ref->get_state(idx);
    if (!entry.is_object() || !entry.contains("calls") || entry.contains("restore_last") != last) return false;
    bool placed = false;
    for (const auto& [function, arguments] : entry["calls"].items()) {
        auto found = replays.find(function);
        if (found == replays.end()) continue;
        try {
            placed |= found->second(arguments);
        } catch (const json::exception&) {
            log_room("WARNING: saved values don't fit", idx, function);
        } catch (...) {
            engine::report_exception();
        }
    }
    return placed;
}

void room_item::save_param(std::string_view key, json value) {
    if (value.is_null()) save_params.erase(std::string(key));
    else save_params[std::string(key)] = std::move(value);
    room_ref->set_state(idx, {{"params", save_params}}, true);
}

void room_item::let_go() {
    const engine::point at = to_content({});
    is_focus = this;
    for (auto phase : {engine::touch_phase::began, engine::touch_phase::ended}) {
        item_event event;
        event.phase = phase;
        event.x = event.x_start = at.x, event.y = event.y_start = at.y;
        event.part = this;
        event.forced = event.no_anim = true;
        take_touch(event);
    }
}

void room_item::sound_pos_update() {
    const float volume = loudness(content_bounds(), silent_at);
    if (volume == 1 && curr_volume_ == 1) return;  // else also for a sound that has begun since
    curr_volume_ = volume;
    for (const engine::play_id sound : sounds_held()) sounds::set_volume(sound, volume);
}

void room_item::hold_sound(engine::play_id started) {
    game_object::hold_sound(started);
    if (pos_sound) sound_pos_update();
}

// The whole in as few pieces as leave `special` a piece of its own.
static void each_piece(const engine::display_object& whole, const engine::display_object& special,
                       const std::function<void(const engine::display_object&)>& visit) {
    if (&whole == &special || !special.is_inside(whole)) return visit(whole);
    whole.each_part([&](const engine::display_object& part) { each_piece(part, special, visit); });
}

engine::box room_item::bounds_without_shadow() const {
    const engine::group* shadow = shadow_.object();
    if (!shadow || type == "character") return content_bounds();  // a hero's outline is his body's
    engine::box drawn = engine::nowhere;
    each_piece(*this, *shadow, [&](const display_object& piece) {
        if (&piece == shadow) drawn.include(piece.to_content({}));
        else piece.add_bounds(drawn, piece.content_transform());
    });
    return drawn.x_min <= drawn.x_max ? drawn : content_bounds();
}

// A tool that looks different in the hand says which part of it is seen at rest.
engine::box room_item::turned_bounds(float angle) const {
    const auto& own = control_data.object_bounds;
    const display_object* at_rest = own && !own->item.empty() ? item(own->item) : nullptr;
    const engine::group& turning = *rotate_group;
    const engine::transform turned = turned_to(turning, angle);
    engine::box drawn = engine::nowhere;
    each_piece(at_rest ? *at_rest : *this, turning, [&](const display_object& piece) {
        const engine::transform as_it_is = piece.content_transform();
        piece.add_bounds(drawn, piece.is_inside(turning) ? turned * as_it_is : as_it_is);
    });
    return drawn.x_min <= drawn.x_max ? drawn : content_bounds();
}

area room_item::measure(const control_bounds& bounds, std::optional<float> column) const {
    const engine::display_object* part = bounds.object.get();
    if (!part && !bounds.item.empty()) part = item(bounds.item);
    return bounds.measure(part ? *part : *this, column);
}

engine::point room_item::get_origin_offset(const engine::box& drawn) const {
    const engine::point origin = to_content({}), centre = drawn.centre();
    return {offset_x.value_or(origin.x - centre.x), offset_y.value_or(origin.y - centre.y)};
}
