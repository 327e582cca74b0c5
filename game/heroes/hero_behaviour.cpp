#include "game/heroes/hero_behaviour.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/frame/services/ui.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/heroes/hero.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

using def_animation::clip_list;
using engine::clock::game_ms;
using engine::random_float;
using engine::random_int;

namespace {

constexpr int deepest = 8;                 // modes that lead to each other without a clip go on after a breath

// Of all heroes, whichever room they are in.
double shared_time(std::string_view name) {
    const engine::json value = engine::scenes::variable(name);
    return value.is_number() ? value.get<double>() : 0;
}
bool restoring() { return engine::scenes::variable("is_restoring") == true; }

// It is shown now or never: nobody takes up again what something else came into.
bool ends_by_itself(const def_animation::mode& mode) {
    return mode.returns || mode.loops || !mode.end.normal.empty() || !mode.next.empty();
}

std::vector<hero*> heroes_on_screen(const hero& around) {
    std::vector<hero*> heroes;
    if (room_object* room = around.room())
        for (hero_item* item : room->heroes.character_objects.all())
            if (hero* each = item->is_on_screen ? hero::of(item) : nullptr) heroes.push_back(each);
    return heroes;
}

}  // namespace

// ---- modes ----

void hero_behaviour::enter(std::string_view asked, bool keep_if_playing, bool force) {
    if (hero_.is_hanging) return;          // who puts him down asks again
    const std::string name(asked);
    const auto* mode = def_animation::find(name);
    if (mode && mode->is_reaction) return is_icebound() ? void() : show(name, keep_if_playing, force);

    const bool leaves = name.empty() || name == "default" || name == hero_.potions.mode_now();
    if (leaves || (mode && ends_by_itself(*mode))) place_.clear();
    else place_ = mode && !mode->go_back_to_mode.empty() ? mode->go_back_to_mode : name;
    potion_first_ = false;
    const bool reacts = mode_ && mode_->is_reaction && (hero_.is_playing(1) || !mode_->returns);
    if ((reacts && !force) || (is_icebound() && lasting() == hero_.animation_mode)) return;
    show(leaves || is_icebound() ? lasting() : name, keep_if_playing, force);
}

std::string hero_behaviour::lasting() const {
    const std::string potion = hero_.potions.mode_now();
    if (!potion.empty() && (place_.empty() || potion_first_ || is_icebound())) return potion;
    if (!place_.empty()) return place_;
    const std::string in_room = (hero_.room() ? hero_.room()->room_name : "") + "_default";
    return def_animation::find(in_room) ? in_room : "default";
}

// Unless another one has taken its place.
void hero_behaviour::end_reaction(std::string_view name) {
    if (hero_.animation_mode == name) show(lasting(), true);
}

void hero_behaviour::potion_drunk() {
    potion_first_ = !hero_.instrument_id;
    if (!hero_.is_hanging) show(lasting());
}

void hero_behaviour::potion_changed() {
    const std::string mode = lasting();
    const bool shown = mode == hero_.animation_mode || (mode_ && mode == mode_->go_back_to_mode);
    if (mode_ && !mode_->is_reaction && !ends_by_itself(*mode_) && !shown) show(mode);
}

void hero_behaviour::show(const std::string& name, bool keep_if_playing, bool force) {
    hero_.potions.stop_particles();
    stop_pause();
    mode_ = def_animation::find(name);
    hero_.animation_mode = name;
    hero_.talk.stop_other();
    hero_.wardrobe.remove_hand_object_skins();
    ++entered_;
    queue_.clear();
    talks = chat::none;
    ended_ = false;
    hero_.on_sequence_complete = nullptr;
    started_ = 0, sequences_ = 0;
    loops_.reset();
    hero_.potions.mode_entered();
    if (!mode_) return breathe(true);

    const double now = game_ms();
    if (!mode_->can_hold_item) hero_.drop_object();
    if (!mode_->can_wish) hero_.make_wish(false);
    if (mode_->can_speak) hero_.last_speaking_time = now - random_int(1, 1000);
    if (mode_->can_fart)
        last_fart_time_ = last_fart_time_ ? std::max(now - 70000, *last_fart_time_) : now - random_int(20000, 60000);
    if (mode_->loops) loops_ = mode_->loops->any();

    const auto playing = hero_.skeleton->state->current(1);
    if (playing && playing->tag == name && playing->running()) keep_if_playing = true;
    if (keep_if_playing && !force && hero_.is_playing(1)) return;
    if (depth_ < deepest) step("force");
    else breathe(true);
}

void hero_behaviour::go_on() {
    const std::string next = mode_->next;
    next.empty() ? show(lasting()) : enter(next, false, true);
}

bool hero_behaviour::is_icebound() const { return hero_.potion_mode == "potion_ice" && !hero_.is_hanging; }

void hero_behaviour::clear() {
    hero_.potions.stop_particles();
    stop_pause();
    ++entered_;
    mode_ = nullptr;
    place_.clear();
    hero_.animation_mode.clear();
    queue_.clear();
    hero_.on_sequence_complete = nullptr;
    talks = chat::none;
    loops_.reset();
    sequences_ = 0;
    hero_.drop_object();
}

// ---- steps ----

void hero_behaviour::step(std::string_view completed_clip) {
    const engine::ref<hero> alive(hero_);
    const std::string completed(completed_clip);
    struct level {
        int& depth;
        ~level() { --depth; }
    } level{++depth_};
    const int here = entered_;

    if (completed == "breathe") last_was_random_ = false;
    sequence so_far = sequence::goes_on;
    if (const auto now = decide(completed, so_far)) begin(*now, completed);
    if (!alive) return;
    if (const auto hear = hero_.on_complete) hear(completed);
    if (!alive || so_far == sequence::goes_on) return;
    const auto tell = std::exchange(hero_.on_sequence_complete, nullptr);
    if (so_far == sequence::is_over && entered_ == here) go_on();
    if (tell) tell();
}

std::optional<hero_behaviour::doing> hero_behaviour::decide(std::string_view completed, sequence& so_far) {
    const int here = entered_;
    doing now = take_next();
    if (!mode_) return now;
    const auto undecided = [&now] { return std::holds_alternative<breathing>(now); };
    const bool arrives = restoring() && !is_icebound() && mode_->loop.of(hero_.is_sitting).empty();
    if (undecided() && arrives) now = 250.0 * random_int(1, 20);  // not all who come into the room move at once
    if (undecided()) now = mode_->sequence ? next_in_sequence(completed, so_far) : choose();
    if (entered_ == here && mode_->can_speak && talks == chat::none) {
        switch (hero_.talk.check()) {
            case hero_talk::outcome::nothing: break;
            case hero_talk::outcome::talks: return {};
            case hero_talk::outcome::waits: now = 5000.0;
        }
    }
    if (entered_ == here && mode_->can_fart && breaks_wind()) so_far = sequence::goes_on;
    if (entered_ != here) return {};
    return now;
}

// Who has nothing more to do breathes on in his last pose, but for those whom a clip of their mode holds still.
void hero_behaviour::begin(const doing& now, std::string_view after) {
    bool breathes = true;
    if (const auto* clip = std::get_if<std::string>(&now)) breathes = !play(*clip, after);
    if (const auto* ms = std::get_if<double>(&now)) pause(*ms), breathes = !mode_ || mode_->can_breathe;
    hero_.skeleton->state->time_scale = mode_ ? mode_->time_scale : 1;
    breathe(breathes);
}

hero_behaviour::doing hero_behaviour::take_next() {
    if (queue_.empty()) return {};
    doing first = std::move(queue_.front());
    queue_.pop_front();
    return first;
}

// Outside of sequences: first the start clips, then one end clip, or random ones now and then, or the loop.
hero_behaviour::doing hero_behaviour::choose() {
    const auto& mode = *mode_;
    const bool sits = hero_.is_sitting;
    const auto& start = mode.start.of(sits);
    if (started_ < (mode.start.in_order ? start.size() : std::min<std::size_t>(start.size(), 1))) {
        last_was_random_ = false;
        const std::size_t position = started_++;
        return mode.start.in_order ? start[position] : any(start, "start");
    }
    if (const auto& end = mode.end.of(sits); !end.empty()) {
        if (std::exchange(ended_, true)) return go_on(), doing();
        return mode.end.in_order ? end.front() : any(end, "end");
    }
    if (!mode.random.empty() && !mode.random.front().of(sits).empty()) return random_clip();
    if (const auto& loop = mode.loop.of(sits); !loop.empty()) return any(loop, "random");
    if (mode.returns || !mode.next.empty()) go_on();
    return {};
}

hero_behaviour::doing hero_behaviour::next_in_sequence(std::string_view completed, sequence& so_far) {
    if (hero_.timers["next_animation"].running()) return {};
    if (completed != "force") {
        ++sequences_;
        so_far = loops_ && sequences_ >= *loops_ ? sequence::is_over : sequence::begins_anew;
        if (so_far == sequence::is_over) return {};
    }
    queue_ = make_sequence();
    return take_next();
}

hero_behaviour::queue hero_behaviour::make_sequence() {
    const auto& mode = *mode_;
    queue steps;
    if (sequences_ == 0) add_choices(steps, mode.start, mode.start_count.any(), "start");
    add_choices(steps, mode.idle, mode.idle_before.any(), "idle");
    int chances = 0;
    for (const clip_list& part : mode.random) chances += part.chance;
    for (int draws = chances ? mode.random_count.any() : 0; draws > 0; --draws) {
        int drawn = random_int(1, chances);
        std::size_t part = 0;
        while ((drawn -= mode.random[part].chance) > 0) ++part;
        add_choices(steps, mode.random[part], 1,
                    mode.random.size() > 1 ? "random_" + std::to_string(part + 1) : "random");
    }
    add_choices(steps, mode.idle, mode.idle_after.any(), "idle");
    if (loops_ && *loops_ - sequences_ == 1) add_choices(steps, mode.end, 1, "end");
    if (mode.delay) steps.push_back(double(mode.delay->any()));
    return steps;
}

void hero_behaviour::add_choices(queue& to, const clip_list& from, int count, const std::string& key) {
    const auto& clips = from.of(hero_.is_sitting);
    if (clips.empty()) return;
    if (from.in_order) return void(to.insert(to.end(), clips.begin(), clips.end()));
    for (; count > 0; --count) to.push_back(any(clips, key));
}

// Never the same one twice in a row, unless there is no other.
std::string hero_behaviour::any(const def_animation::clips& from, const std::string& key) {
    std::string& last = last_chosen_[key];
    def_animation::clips others;
    std::ranges::copy_if(from, std::back_inserter(others), [&](const std::string& clip) { return clip != last; });
    const auto& among = others.empty() ? from : others;
    return last = among[random_int(0, int(among.size()) - 1)];
}

void hero_behaviour::pause(double ms) {
    if (talks == chat::goes_on) hero_.last_speaking_time = game_ms();
    stop_speaking();
    hero_.create_timer("next_animation", ms, [this] {
        hero_.timers.erase("next_animation");
        talks = chat::none;
        if (!mode_ || !mode_->can_breathe) step("");
    });
}

void hero_behaviour::stop_speaking() {
    if (talks == chat::goes_on) talks = chat::lingers;
}

void hero_behaviour::stop_pause() { hero_.cancel_timer("next_animation"); }

// What follows a clip begins at that one's end, which lies within the last step: so nobody falls behind the music.
bool hero_behaviour::play(const std::string& clip, std::string_view after) {
    constexpr double longest_step = 0.1;   // seconds; after a leap in time it begins at its beginning
    const auto before = hero_.skeleton->state->current(1);
    const double late = before && before->clip->name == after ? before->time - before->clip->duration : 0;
    blink(false);
    if (!hero_.play(1, clip)) return false;
    const auto now = hero_.skeleton->state->current(1);
    now->tag = hero_.animation_mode;
    if (late > 0 && late < longest_step) now->time = late;
    const bool sits_by_itself = hero_.animation_mode == hero_.potions.sit_mode && clip.ends_with("_sit");
    if (hero_.is_sitting) sits_by_itself ? hero_.empty_track(4) : hero_.play_clip(4, "SITTING");
    hero_.potions.override_pose(clip);
    if (tavrin_settings.debug_osd && after != "force") {
        const engine::point above = hero_.to_content({0, -80});
        services::osd.show(services::message_params{.text = hero_.name + " - " + clip,
                                                    .x = above.x,
                                                    .y = above.y,
                                                    .size = 10,
                                                    .distance = 160,
                                                    .colour = {0, 1, 0},
                                                    .fadeout_delay = 3000});
    }
    return true;
}

// ---- random clips: seconds apart for each hero, and never two heroes at once ----

hero_behaviour::doing hero_behaviour::random_clip() {
    const auto& clips = mode_->random.front().of(hero_.is_sitting);
    if (mode_->force_randoms) return any(clips, "random");
    if (last_was_random_) return {};
    const double now = game_ms(), crowd = 1000.0 * double(heroes_on_screen(hero_).size());
    auto plan = [&] { last_random_time_ = free_time_between(now + 6000 + crowd, now + 10000 + crowd); };
    if (!last_random_time_) plan();
    if (*last_random_time_ > now || shared_time("last_random_time") + 1000 > now) return {};
    engine::scenes::set_variable("last_random_time", now);
    plan();
    last_was_random_ = true;

    static const def_animation::clips flights = [] {
        def_animation::clips known;
        for (auto clip : {"random39", "random40"})
            if (def_animation::has_clip(clip)) known.push_back(clip);
        return known;
    }();
    const auto* hat = hero_.current_hat ? def_shop_items::find("clothes", "hats", hero_.current_hat) : nullptr;
    const bool flies = hat && hat->is_propeller && hero_.animation_mode.ends_with("default") && random_int(1, 100) < 30;
    return any(flies && !flights.empty() ? flights : clips, "random");
}

// Away from the times that the others have planned; the more of them, the closer it may come.
double hero_behaviour::free_time_between(double from, double to) const {
    std::vector<double> planned;
    for (const hero* each : heroes_on_screen(hero_))
        if (each->behaviour.last_random_time_) planned.push_back(*each->behaviour.last_random_time_);
    for (double apart = 0.4 * (to - from);; apart *= planned.size() > 1 ? 0.9 : 1) {
        const double time = from + random_float() * (to - from);
        if (std::ranges::all_of(planned, [&](double other) { return std::abs(other - time) > apart; })) return time;
    }
}

bool hero_behaviour::breaks_wind() {
    const double now = game_ms();
    if (now - last_fart_time_.value_or(0) <= 90000 || now - shared_time("last_fart_time") <= 45000) return false;
    engine::scenes::set_variable("last_fart_time", now);
    last_fart_time_ = now;
    stop_pause();
    enter("fart");
    return true;
}

// ---- breath ----

void hero_behaviour::breathe(bool on) {
    hero_.cancel_transition("breathe_in");
    hero_.cancel_transition("breathe_out");
    if (!on) return;
    const float size = hero_.start_scale;
    hero_.create_transition("breathe_in", hero_,
                            {.x_scale = std::copysign(size, hero_.x_scale),
                             .y_scale = size - 0.01f,
                             .time = double(random_int(700, 900)),
                             .shape = engine::easings::in_sine,
                             .on_complete = [this] { breathe_out(); }});
    // Heroes who came into the room together don't breathe in step.
    if (restoring()) hero_.transitions["breathe_in"].advance(random_float(0, 900));
    hero_.wishes.consider();
}

void hero_behaviour::breathe_out() {
    const float size = hero_.start_scale;
    hero_.create_transition("breathe_out", hero_,
                            {.x_scale = std::copysign(size, hero_.x_scale),
                             .y_scale = size,
                             .time = double(random_int(550, 750)),
                             .delay = 150,
                             .shape = engine::easings::out_sine,
                             .on_complete = [this] {
                                 blink(true);
                                 if (hero_.in_inventory()) breathe(true);
                                 else step("breathe");
                             }});
}

void hero_behaviour::blink(bool on) {
    hero_.cancel_timer("blink_timer");
    if (!on && !blinks_) return;
    blinks_ = on && hero_.play(5, "blink");
    if (blinks_) hero_.create_timer("blink_timer", random_int(150, 200), [this] { blink(false); });
    else hero_.empty_track(5);
    hero_.update(0);
}
