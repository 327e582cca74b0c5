/*
 * Chains a pet's clips: play() looks a family up and start() puts one of its clips, picked at
 * random, on track 0. At the end of a clip, clip_ended() asks next() for the family to follow and
 * starts that. The counts in so_far_ decide how often a family repeats before it moves on, and
 * may_go_on() can hold it back.
 */
#include "game/minis/mini_behaviour.hpp"

#include "engine/clock.hpp"
#include "engine/guard.hpp"
#include "game/minis/def_families.hpp"
#include "game/minis/mini.hpp"

std::string_view mini_behaviour::family() const { return family_ ? std::string_view(family_->name) : ""; }

bool mini_behaviour::is_sleeping() const { return family_ && family_->is_sleepy(); }

void mini_behaviour::play(std::string_view name, bool loop) {
    const mini_family* family = def_families::find(name);
    if (!family) return engine::report_error("minis have no family " + std::string(name));
    start(*family, loop);
}

void mini_behaviour::start(const mini_family& family, bool loop) {
    family_ = &family;
    mini_.stop_crumbs();
    const auto& clip = family.clips[std::size_t(engine::random_int(0, int(family.clips.size()) - 1))];
    mini_.skeleton->state->setAnimationByName(0, family.clip_of_set(mini_.def().clip_set, clip), loop);
}

void mini_behaviour::clip_ended() {
    if (!family_) return;
    const mini_family& ended = *family_;
    const std::string after = next(ended);
    if (after.empty()) return;             // it keeps its last pose
    if (after != ended.name && ended.puts_down) mini_.paws.put_down();
    // A hook run by next() or put_down() may have asked for another family; then family_ has
    // changed, and that request wins.
    if (family_ == &ended) start(*def_families::find(after), false);
}

std::string mini_behaviour::next(const mini_family& ended) {
    if (ended.next == "mood") return std::string(mini_.mood());
    if (ended.next == "toy") return toy_family;
    if (!ended.repeat) return ended.next;
    count& so_far = so_far_[&ended];
    // With a limit of 2 the family plays three times: counts 0 and 1 repeat it, 2 moves on.
    // may_go_on() is asked last because it can end the patting; when it refuses, the clip repeats
    // and it is asked again.
    if (so_far.clips < ended.repeat->any() || !may_go_on(ended, ended.then)) return ++so_far.clips, ended.name;
    so_far.clips = 0;
    if (!ended.rounds) return ended.then;
    if (++so_far.rounds < ended.rounds->any() || !may_go_on(ended, ended.finally)) return ended.then;
    so_far.rounds = 0;
    return ended.finally;
}

// It falls asleep only when it is well and may; under a finger, when it has been patted long enough.
bool mini_behaviour::may_go_on(const mini_family& ended, std::string_view to) {
    if (ended.is_sleepy() || !to.starts_with("tired")) return true;
    if (ended.name != "grooming") return mini_.egg_hatched && !mini_.block_sleeping && !mini_.has_wish;
    if (!mini_.is_patted) return false;
    mini_.is_patted = false;
    mini_.stop_patting();
    return true;
}
