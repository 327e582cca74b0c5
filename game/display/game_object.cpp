/*
 * Keeps what a visible object shows and starts in tables by name, so that pausing, cancelling and
 * destroying can reach it. Items are added to the object, its layers or its groups, singly or from
 * a list of image records, and a new item of a taken name replaces the old one. `destroy` ends
 * sounds and motion first, then the items, and then leaves the display; nested objects get the
 * same call in turn. Since hooks and callbacks may change the tables meanwhile, cancelling works
 * on copies or on entries already taken out.
 */
#include "game/display/game_object.hpp"

#include <cmath>

#include "engine/display/canvas.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"

game_object::game_object(object_params params) {
    if (params.is_container && params.width > 0 && params.height > 0) clip_size = {params.width, params.height};
}

// Whoever leaves with a parent instead of by `destroy` moves nothing that lives on.
game_object::~game_object() { cancel_motion(); }

// Copies, since what is cancelled may answer by starting or cancelling another.
void game_object::cancel_motion() {
    transition.cancel(), timer.cancel();
    for (auto [name, running] : named<engine::transition>(transitions)) running.cancel();
    for (auto [name, running] : named<engine::timer>(timers)) running.cancel();
}

void game_object::destroy() {
    if (is_destroyed_) return;
    // Set before the hook runs, so that a `destroy` from within `on_destroy` returns at once.
    is_destroyed_ = true;
    if (on_destroy) on_destroy();
    cancel_sound();
    cancel_motion();
    // What lies in a part ends before it, or it would leave with the part, and its sound would go on.
    for (const auto& [name, item] : named<engine::ref<engine::display_object>>(items))
        if (dynamic_cast<game_object*>(item.get())) destroy_item(name);
    while (!items.empty()) destroy_item(std::string(items.begin()->first));
    remove();
    transitions.clear(), timers.clear(), groups.clear(), layers.clear(), sprites.clear(), shadow_snapshots.clear();
    if (after_destroy) after_destroy();
}

void game_object::destroy_item(std::string_view name) {
    auto found = items.find(name);
    if (found == items.end()) return;
    auto item = found->second;
    // The entry goes before the item ends: hooks that run meanwhile no longer find it, and a
    // second call for the name stops above.
    items.erase(found);
    if (auto* object = dynamic_cast<game_object*>(item.get())) object->destroy();
    else if (item) item->remove();
    // `name` is read again after the entry is erased, so it must not be a view of that entry's own
    // key; `destroy` passes a copy.
    if (auto snapshot = shadow_snapshots.find(name); snapshot != shadow_snapshots.end()) {
        if (snapshot->second) snapshot->second->remove();
        shadow_snapshots.erase(snapshot);
    }
}

void game_object::pause(bool flag) {
    if (flag == is_paused_) return;
    // In the hook `is_paused` still answers the old state.
    if (on_pause) on_pause(flag);
    is_paused_ = flag;

    for (const engine::play_id sound : sounds_held())
        flag ? engine::audio::pause(sound) : engine::audio::resume(sound);
    auto halt = [flag](auto& running) { flag ? running.pause() : running.resume(); };
    halt(transition), halt(timer);
    for (auto& [name, running] : transitions) halt(running);
    for (auto& [name, running] : timers) halt(running);

    for (auto& [name, item] : items) {
        if (ignore_pause.contains(name)) continue;
        if (auto* object = dynamic_cast<game_object*>(item.get())) {
            object->pause(flag);
        } else if (auto* sprite = dynamic_cast<engine::sprite*>(item.get()); sprite && flag && sprite->playing()) {
            sprite->pause();
            // Only sprites that were playing are noted, so those that stood still before the pause
            // stay still after it.
            paused_sprites_.push_back(*sprite);
        }
    }
    if (flag) return;
    for (auto& sprite : paused_sprites_)
        if (sprite) sprite->play();
    paused_sprites_.clear();
}

void game_object::cancel_all() {
    cancel_motion();
    engine::cancel_transitions(*this);
    for (auto [name, item] : named<engine::ref<engine::display_object>>(items)) {
        if (auto* object = dynamic_cast<game_object*>(item.get())) object->cancel_all();
        else if (auto* sprite = dynamic_cast<engine::sprite*>(item.get())) sprite->pause();
        else if (item) engine::cancel_transitions(*item);
    }
}

engine::group& game_object::add_layer(std::string_view name) {
    auto& layer = layers[std::string(name)];
    if (!layer) {
        layer = add<engine::group>();
        layer->name = name;
    }
    return *layer;
}

engine::group& game_object::add_group(std::string_view name, std::string_view layer) {
    // The layer is made even when the group exists. Without a layer name an existing group stays
    // where it is.
    engine::group& parent = layer.empty() ? static_cast<engine::group&>(*this) : add_layer(layer);
    auto& group = groups[std::string(name)];
    if (!group) {
        group = parent.add<engine::group>();
        group->name = name;
    } else if (!layer.empty() && group->parent() != &parent) {
        parent.insert(*group);
    }
    return *group;
}

found_group game_object::layer(std::string_view name) const {
    auto found = layers.find(name);
    // A layer wins over a group of the same name. Both tables have one type, so `found` can go on
    // from the first to the second.
    const bool known = found != layers.end() || (found = groups.find(name)) != groups.end();
    return {known ? found->second.get() : nullptr, *this, name};
}

found_group::found_group(engine::group* group, const engine::group& in, std::string_view name)
    : group_(group), missing_(group ? "" : in.name + " has no layer " + std::string(name)) {}

void found_group::report_missing() const { throw std::runtime_error(missing_); }

void game_object::create_timer(std::string_view name, double delay_ms, std::function<void()> action, int iterations) {
    cancel_timer(name);
    // The name is copied, since the view may end before the timer fires; `idx` is read at each
    // firing and so is the current one.
    const auto named = [this, timer = std::string(name), action = std::move(action)] {
        const utils::risky_step step(idx + " timer " + timer);
        action();
    };
    timers[std::string(name)] = engine::start_timer(*this, delay_ms, named, iterations);
}

void game_object::create_transition(std::string_view name, engine::mortal& target, engine::transition_params params) {
    cancel_transition(name);
    transitions[std::string(name)] = engine::start_transition(target, std::move(params));
}

// The entry goes first: what is cancelled may start another of the same name.
template <class T>
static void cancel(game_object::named<T>& running, T& unnamed, std::string_view name) {
    auto entry = running.find(name);
    // An empty name means the unnamed member, which `exchange` empties; an unknown name gives an
    // empty handle.
    T found = name.empty() ? std::exchange(unnamed, {}) : entry == running.end() ? T() : entry->second;
    if (entry != running.end()) running.erase(entry);
    found.cancel();
}

void game_object::cancel_timer(std::string_view name) { cancel(timers, timer, name); }

void game_object::cancel_transition(std::string_view name) { cancel(transitions, transition, name); }

engine::play_id game_object::play_sound(std::string_view name, sound_params params) {
    // With sound switched off only endless sounds still start. A call that starts nothing answers
    // the sound held so far, so a result is no proof of a new one.
    if ((!session.sound && params.loops >= 0) || !sounds::load_sound(name)) return sound_channel;
    const float own_volume = sounds::find(name)->volume;
    // `on_complete` is built before the id is known, so both share this cell, which is filled when
    // `play_sound` returns. Comparing with it keeps an earlier sound that ends from clearing a
    // newer one.
    auto played = std::make_shared<engine::play_id>();
    // A wanted volume of 0.5 for a sound whose own is 0.25 gives a factor of 2. With an own volume
    // of 0 the factor stays 1 instead of dividing by zero.
    hold_sound(*played = sounds::play_sound(name, {
        .factor = params.volume && own_volume > 0 ? *params.volume / own_volume : 1,
        .loops = params.loops,
        .owner = *this,
        .on_complete = [this, played, callback = std::move(params.callback)](bool) {
            if (sound_channel == *played) sound_channel = {};
            if (callback) callback();
        },
    }));
    return sound_channel;
}

void game_object::hold_sound(engine::play_id started) {
    // Must come before the channel is replaced, or the sound that was newest until now would be
    // lost to pause, fade and cancel.
    earlier_sounds_ = sounds_held();
    sound_channel = started;
}

std::vector<engine::play_id> game_object::sounds_held() const {
    auto held = earlier_sounds_;
    held.push_back(sound_channel);
    // Paused sounds stay in, or `pause(false)` would find nothing to resume. Ended ones drop out
    // here.
    std::erase_if(held, [](engine::play_id id) { return !engine::audio::playing(id) && !engine::audio::paused(id); });
    return held;
}

void game_object::fade_sound(double ms) {
    for (const engine::play_id sound : sounds_held()) engine::audio::fade_out(sound, ms);
}

void game_object::cancel_sound() {
    for (const engine::play_id sound : sounds_held()) engine::audio::stop(sound);
    sound_channel = {};
}

void game_object::load_def(const engine::json& list) { load_def(list.get<std::vector<image_def>>()); }

void game_object::load_def(const std::vector<image_def>& list) {
    int position = 0;
    for (const auto& def : list) {
        // Entries without a picture count too: an unnamed third entry is always `item_3`, and a
        // later list with an unnamed third picture replaces it.
        ++position;
        engine::group* parent = this;
        if (!def.layer.idx.empty()) {
            const bool made = !layers.contains(def.layer.idx);
            parent = &add_layer(def.layer.idx);
            if (made) parent->x = def.layer.x, parent->y = def.layer.y;
        }
        if (!def.group.idx.empty()) {
            const bool made = !groups.contains(def.group.idx);
            // An existing group is used where it lies, even when the entry names another layer;
            // `add_group` would move it.
            parent = made ? &add_group(def.group.idx, def.layer.idx) : groups[def.group.idx].get();
            if (made) parent->x = def.group.x, parent->y = def.group.y;
        }
        if (!def.has_picture()) continue;
        const std::string name = def.idx.empty() ? "item_" + std::to_string(position) : def.idx;
        destroy_item(name);
        items[name] = add_image(def, *parent);
    }
}

engine::snapshot* game_object::add_shadow_shader(std::string_view name, std::string_view table_name,
                                                 const shadow_params& params) {
    engine::display_object* target = item(name);
    if (table_name == "groups") {
        auto found = groups.find(name);
        target = found == groups.end() ? nullptr : found->second.get();
    }
    auto& snapshot = shadow_snapshots[std::string(name)];
    if (!target || !target->parent() || snapshot) return nullptr;

    auto set_outline = [&](engine::picture& on, float width, float height) {
        on.effect = engine::effect("filter.custom.outline");
        on.effect.set("outline", params.outline_size);
        on.effect.set("shadow", {params.shadow_size, params.shadow_offset});
        on.effect.set("size", {width, height});
        on.effect.set("params", {params.ignore_holes, params.find_holes_step});
    };
    const engine::box size = target->bounds(), shown = target->content_bounds();
    // The effect goes onto the picture itself and the table's entry stays empty, so the answer is
    // null here too and a later call sets the effect again.
    if (params.dont_make_snapshot) {
        if (auto* picture = dynamic_cast<engine::picture*>(target)) set_outline(*picture, size.width(), size.height());
        return nullptr;
    }

    // Room on both sides: a shadow of 2 and an outline of 3 add 10. The shadow's offset also
    // counts twice in the height, above and below.
    const float border = 2 * (params.shadow_size + params.outline_size);
    const float width = std::max(size.width(), shown.width()) + border + params.width_offset;
    const float height = std::max(size.height(), shown.height()) + border + params.height_offset +
                         2 * std::abs(params.shadow_offset);
    engine::group& parent = *target->parent();
    snapshot = parent.add<engine::snapshot>(width, height);
    // This needs the target still among its siblings, so it comes before the target moves into the
    // snapshot. The snapshot then carries the position, which would count twice if the target kept
    // it.
    parent.insert(*snapshot, target);
    set_outline(*snapshot, width, height);
    snapshot->x = target->x, snapshot->y = target->y;
    snapshot->content().insert(*target);
    target->x = target->y = 0;
    // A target that changes by itself needs its snapshot drawn anew each frame. The handler holds
    // its own ref, since the table's entry may be erased.
    if (params.update_on_enterFrame)
        engine::events::each_frame(*snapshot, engine::events::moment::enter_frame,
                                   [picture = snapshot] { picture->invalidate(); });
    return snapshot.get();
}
