#include "skeleton/animation_state.hpp"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>
#include <utility>

namespace skeletal {

namespace {

const std::shared_ptr<const clip>& empty_clip() {
    static const auto made = std::make_shared<const clip>(clip{.name = "<empty>"});
    return made;
}

}  // namespace

float track_entry::clip_time() const {
    if (loop && clip->duration > 0) return static_cast<float>(std::fmod(std::max(time, 0.), clip->duration));
    return static_cast<float>(std::clamp<double>(time, 0, clip->duration));
}

// ---- what plays -----------------------------------------------------------------------------------------------------

std::shared_ptr<const clip> animation_state::find(std::string_view name) {
    auto found = data->findAnimation(name);
    if (found || !load_missing) return found;
    load_missing(name);
    return data->findAnimation(name);
}

animation_state::playing animation_state::setAnimationByName(int track, std::string_view name, bool loop) {
    auto clip = find(name);
    return clip ? set(track, std::move(clip), loop) : nullptr;
}

animation_state::playing animation_state::addAnimationByName(int track, std::string_view name, bool loop, float delay) {
    auto clip = find(name);
    return clip ? add(track, std::move(clip), loop, delay) : nullptr;
}

animation_state::track& animation_state::at(int index) {
    if (index >= static_cast<int>(tracks_.size())) tracks_.resize(index + 1);
    return tracks_[index];
}

animation_state::playing animation_state::current(int track) const {
    bool plays = track >= 0 && track < static_cast<int>(tracks_.size()) && !tracks_[track].layers.empty();
    return plays ? tracks_[track].layers.back() : nullptr;
}

animation_state::playing animation_state::last(int track) const {
    bool queued = track >= 0 && track < static_cast<int>(tracks_.size()) && !tracks_[track].queue.empty();
    return queued ? tracks_[track].queue.back() : current(track);
}

animation_state::playing animation_state::make(const playing& before, int track, std::shared_ptr<const clip> clip,
                                               bool loop) const {
    auto next = std::make_shared<track_entry>();
    next->track = track, next->clip = std::move(clip), next->loop = loop;
    if (before) {
        auto found = mixes.find({before->clip->name, next->clip->name});
        next->mix_duration = found == mixes.end() ? default_mix : found->second;
    }
    return next;
}

animation_state::playing animation_state::set(int track, std::shared_ptr<const clip> clip, bool loop) {
    return start(make(current(track), track, std::move(clip), loop));
}

animation_state::playing animation_state::add(int track, std::shared_ptr<const clip> clip, bool loop, float delay) {
    return queue(make(last(track), track, std::move(clip), loop), delay);
}

animation_state::playing animation_state::set_empty(int track, float mix_duration) {
    playing next = make(nullptr, track, empty_clip(), false);
    next->mix_duration = mix_duration;
    return start(std::move(next));
}

animation_state::playing animation_state::start(playing next) {
    track& on = at(next->track);
    on.queue.clear();
    begin(on, next);
    tell_all();
    return next;
}

animation_state::playing animation_state::queue(playing next, float delay) {
    playing before = last(next->track);
    if (!before) {
        next->time = -std::max(delay, 0.f);
        return start(std::move(next));
    }
    next->after = delay;
    if (delay <= 0) {
        double length = before->clip->duration;
        double passes = before->loop && length > 0 ? std::floor(std::max(before->time, 0.) / length) + 1 : 1;
        next->after = std::max({0., before->time, passes * length - next->mix_duration + delay});
    }
    at(next->track).queue.push_back(next);
    return next;
}

void animation_state::clear(int index) {
    track& on = at(index);
    on.queue.clear();
    for (playing& old : on.layers) tell(&animation_state::on_end, std::move(old));
    on.layers.clear();
    tell_all();
}

void animation_state::clear() {
    for (std::size_t i = 0; i < tracks_.size(); ++i) clear(static_cast<int>(i));
}

// The clips before end at once, or when the new one has taken over.
void animation_state::begin(track& on, playing next) {
    std::vector<playing> over;
    if (!on.layers.empty()) tell(&animation_state::on_interrupt, on.layers.back());
    if (next->mix_duration <= 0) over.swap(on.layers);
    on.layers.push_back(next);
    tell(&animation_state::on_start, std::move(next));
    for (playing& old : over) tell(&animation_state::on_end, std::move(old));
}

// ---- what is told ---------------------------------------------------------------------------------------------------
// One thing at a time, each marked as told before its listener hears it. So a listener may change the tracks or call
// `update` itself: whatever is due then is found afterwards, by whoever looks next, and nothing is told twice. What a
// listener sets or queues has its turn in the next update, or clips without length could follow each other for ever.

void animation_state::update(float seconds) {
    seconds *= time_scale;
    for (track& on : tracks_) {
        if (!telling_) {
            for (playing& each : on.layers) each->fresh = false;
            for (playing& each : on.queue) each->fresh = false;
        }
        for (playing& each : on.layers) {
            each->time += seconds * each->time_scale;
            each->mixed += seconds;
        }
        // Who has taken over completely ends those before.
        auto taken = std::find_if(on.layers.rbegin(), on.layers.rend(),
                                  [](const playing& e) { return e->mixed >= e->mix_duration; });
        if (taken == on.layers.rend()) continue;
        auto first = taken.base() - 1;
        std::for_each(on.layers.begin(), first, [&](playing& old) { tell(&animation_state::on_end, std::move(old)); });
        on.layers.erase(on.layers.begin(), first);
    }
    tell_all();
}

void animation_state::tell_all() {
    if (telling_) return;
    auto alive = weak_from_this().lock();  // a listener may drop the state
    struct busy {
        bool& flag;
        explicit busy(bool& f) : flag(f) { flag = true; }
        ~busy() { flag = false; }
    } guard(telling_);
    while (tell_next()) {
    }
}

bool animation_state::tell_next() {
    if (!news_.empty()) {
        auto [what, of] = std::move(news_.front());
        news_.pop_front();
        if (auto listener = this->*what) listener(*of);
        return true;
    }
    for (std::size_t i = 0; i < tracks_.size(); ++i)
        if (take_step(tracks_[i])) return true;
    return false;
}

bool animation_state::take_step(track& on) {
    if (on.layers.empty()) return false;
    playing now = on.layers.back();
    if (now->fresh) return false;

    const clip& of = *now->clip;
    bool unfinished = now->passes == 0 || (now->loop && of.duration > 0);
    double start = now->passes * static_cast<double>(of.duration);
    double change = on.queue.empty() ? std::numeric_limits<double>::infinity() : on.queue.front()->after;
    double until = std::min(now->time, change);

    if (unfinished && now->told < of.events.size() && start + of.events[now->told].time <= until) {
        const event& told = of.events[now->told++];
        if (auto listener = on_event) listener(*now, told, static_cast<float>(now->time - start - told.time));
        return true;
    }
    if (unfinished && start + of.duration <= until) {
        ++now->passes, now->told = 0;
        if (auto listener = on_complete) listener(*now);
        return true;
    }
    if (change <= now->time) {
        playing next = std::move(on.queue.front());
        on.queue.pop_front();
        next->time = now->time - change;
        begin(on, std::move(next));
        return true;
    }
    if (now->clip == empty_clip() && now->passes > 0 && now->mixed >= now->mix_duration) {
        tell(&animation_state::on_end, now);
        on.layers.clear();
        return true;
    }
    return false;
}

// ---- what is seen ---------------------------------------------------------------------------------------------------

void animation_state::apply(skeleton& pose) {
    // Everything that clips have moved goes back to rest, and what still moves is moved again.
    for (span moved : moved_)
        std::copy_n(data->setup.begin() + moved.place, moved.width, pose.values.begin() + moved.place);
    asked_.resize(pose.slots.size());
    for (int slot : dressed_) asked_[slot] = &data->slots[slot].attachment;
    for (int slot : bent_) pose.slots[slot].bent.clear();
    moved_.clear(), dressed_.clear(), bent_.clear();

    const std::vector<std::uint16_t>* order = nullptr;
    for (const track& on : tracks_) {
        if (on.layers.empty()) continue;
        for (std::size_t i = 0; i < on.layers.size(); ++i) move_values(on, i, pose);
        // What changes at a stroke belongs to the current clip alone.
        const track_entry& now = *on.layers.back();
        const clip& of = *now.clip;
        float time = now.clip_time();
        if (now.time < 0) continue;
        for (const auto& line : of.attachment_lines) {
            int key = of.find(line, time).key;
            if (key < 0) continue;
            asked_[line.slot] = &line.names[key];
            dressed_.push_back(line.slot);
        }
        for (const auto& line : of.order_lines)
            if (int key = of.find(line, time).key; key >= 0) order = &line.orders[key];
    }
    for (std::size_t slot = 0; slot < asked_.size(); ++slot)
        if (const std::string* name = std::exchange(asked_[slot], nullptr)) pose.attach(static_cast<int>(slot), *name);
    for (const track& on : tracks_)
        for (std::size_t i = 0; i < on.layers.size(); ++i) bend_outlines(on, i, pose);
    if (order) pose.draw_order = *order;
    else if (reordered_) std::iota(pose.draw_order.begin(), pose.draw_order.end(), 0);
    reordered_ = order != nullptr;
}

// How much a layer shows of a thing when all layers of its track are mixed: each takes its share, from the oldest to
// the current one, and those that don't move the thing leave it to the pose below.
template <class Moves>
float animation_state::share(const track& on, std::size_t layer, Moves&& moves) {
    float shown = 1, covered = 0;
    for (std::size_t i = on.layers.size() - 1; i > layer; --i) {
        const track_entry& later = *on.layers[i];
        float taken = std::min(1.f, later.mixed / later.mix_duration);
        if (moves(*later.clip)) covered += shown * taken;
        shown *= 1 - taken;
    }
    const track_entry& own = *on.layers[layer];
    if (layer > 0) shown *= std::min(1.f, own.mixed / own.mix_duration);
    return shown > 0 ? shown / (1 - covered) : 0;
}

void animation_state::move_values(const track& on, std::size_t layer, skeleton& pose) {
    const track_entry& entry = *on.layers[layer];
    if (entry.time < 0) return;
    const clip& of = *entry.clip;
    float time = entry.clip_time();
    for (const clip::value_line& line : of.value_lines) {
        auto [key, way] = of.find(line, time);
        if (key < 0) continue;
        const float* from = &of.values[line.values + key * line.width];
        const float* to = way == 0 ? from : from + line.width;
        float* values = &pose.values[line.place];
        moved_.push_back({line.place, line.width});
        if (on.layers.size() == 1) {
            for (int i = 0; i < line.width; ++i) values[i] = from[i] + (to[i] - from[i]) * way;
            continue;
        }
        float part = share(on, layer, [&](const clip& other) {
            return std::any_of(other.value_lines.begin(), other.value_lines.end(),
                               [&](const auto& l) { return l.place == line.place; });
        });
        for (int i = 0; i < line.width; ++i) {
            float off = from[i] + (to[i] - from[i]) * way - values[i];
            values[i] += (line.angle ? shorter_way(off) : off) * part;
        }
    }
}

void animation_state::bend_outlines(const track& on, std::size_t layer, skeleton& pose) {
    const track_entry& entry = *on.layers[layer];
    if (entry.time < 0) return;
    const clip& of = *entry.clip;
    for (const clip::deform_line& line : of.deform_lines) {
        skeleton::slot& slot = pose.slots[line.slot];
        auto [key, way] = of.find(line, entry.clip_time());
        if (key < 0 || !slot.attachment || slot.attachment->outline != line.outline) continue;
        std::size_t count = line.outline->bendable();
        const vec2* from = &line.offsets[key * count];
        const vec2* to = way == 0 ? from : from + count;
        float part = share(on, layer, [&](const clip& other) {
            return std::any_of(other.deform_lines.begin(), other.deform_lines.end(),
                               [&](const auto& l) { return l.slot == line.slot && l.outline == line.outline; });
        });
        slot.bent.resize(count);
        for (std::size_t i = 0; i < count; ++i) slot.bent[i] = mix(slot.bent[i], mix(from[i], to[i], way), part);
        bent_.push_back(line.slot);
    }
}

}  // namespace skeletal
