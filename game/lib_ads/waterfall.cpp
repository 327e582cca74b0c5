/*
 * Keeps the place in a sorted list of hooks and picks the next one to ask. The caller repeats
 * `next` and `answered` until a hook has an ad, then calls `shown` when that goes to the screen
 * and `displayed` when it has arrived. Positions count from 1, and the counter stays on the hook
 * in question between these calls, so `answered` and `shown` need a current one.
 */
#include "game/lib_ads/waterfall.hpp"

#include <algorithm>
#include <cstdlib>

#include "game/frame/utils/debug_log.hpp"

void waterfall::fill(std::vector<ad_hook> hooks) {
    hooks_ = std::move(hooks);
    // Hooks of equal priority keep the order in which they were given.
    std::ranges::stable_sort(hooks_, {}, &ad_hook::priority);
    reset();
    starting_id_ = 0;
}

void waterfall::reset() {
    for (ad_hook& hook : hooks_) hook.displayed = 0;
    counter_ = xp_position_counter_ = 0;
    backfill_ = trying_skipped_ = false;
    skipped_.clear();
    last_provider_shown_.clear();
}

bool waterfall::any_cap_reached() const {
    return std::ranges::any_of(hooks_, [](const ad_hook& hook) { return hook.displayed >= hook.cap; });
}

// Each turn of the loop moves on: to the next position, the next house ad or the next that was put off.
const ad_hook* waterfall::next(const conditions& at) {
    while (!hooks_.empty()) {
        // Wraps around: with 3 hooks, 0 leads to 1, 2 to 3, and 3 to 1 again.
        std::size_t position = counter_ % hooks_.size() + 1;
        // With a house ad at position 3, its turn comes when the count is 2.
        const bool is_house_turn = counts_house_ads() && is_house(xp_position_counter_ + 1);
        if (is_house_turn) position = xp_position_counter_ + 1;

        // Back where the round began: from 2 among 3 hooks it goes 2, 3, 1, and at 2 it ends. From
        // then on each turn takes one that was put off, until none is left.
        if (position == starting_id_ || trying_skipped_) {
            starting_id_ = 0;
            if (skipped_.empty()) {
                if (starts_again()) continue;
                return nullptr;
            }
            trying_skipped_ = true;
            // Otherwise `is_asked` would put the same hook off again, and the loop wouldn't end.
            last_provider_shown_.clear();
            position = skipped_.front();
            skipped_.pop_front();
        }
        counter_ = position;
        if (!starting_id_) starting_id_ = position;

        const ad_hook& hook = hooks_[position - 1];
        const bool waits_for_turn = counts_house_ads() && !is_house_turn && hook.provider == house;
        if (!waits_for_turn && is_asked(hook, at)) return &hook;
        // A house ad passed over in its turn is counted as done, and the others are tried from the
        // first priority.
        if (is_house_turn) ++xp_position_counter_, counter_ = starting_id_ = 0;
    }
    return nullptr;
}

// At the end of a cycle: once more, now with house ads anywhere?
bool waterfall::starts_again() {
    // Noted before `reset` sets the counts to 0; the caller chooses its pause by it.
    cap_reached_ = any_cap_reached();
    const bool again = house_ads_ == house_ads::by_count && !backfill_ && !cap_reached_;
    if (!again) reset();
    // After `reset`, which clears it.
    backfill_ = again;
    counter_ = 0;
    return again;
}

bool waterfall::is_asked(const ad_hook& hook, const conditions& at) {
    // With a retry time of 30, a failure at 1000 bars the hook up to 1029. The absolute difference
    // keeps a clock that was set back from barring it for longer than that.
    const bool failed_lately = !hook.success && std::abs(at.now - hook.last_try) < at.no_fill_retry_time;
    const char* obstacle = !at.can_load(hook)             ? "is not ready"
                           : hook.displayed >= hook.cap ? "was shown often enough"
                           : failed_lately              ? "had none just now"
                                                        : nullptr;
    if (!obstacle && !places_house_ads() && hook.not_twice && hook.provider == last_provider_shown_) {
        obstacle = "was the last one shown";
        // Only a hook with no other obstacle is put off; the rest are left out of this cycle.
        skipped_.push_back(counter_);
    }
    if (obstacle) utils::print_debug("LIB_ADS_V2", "passed over:", hook.provider, obstacle);
    return !obstacle;
}

void waterfall::answered(bool success, std::int64_t now) {
    ad_hook& hook = hooks_[counter_ - 1];
    hook.success = success;
    hook.last_try = now;
    const bool is_house_ad = hook.provider == house;
    if (success) {
        starting_id_ = 0;
        // An ad from another network ends the second cycle: counts and house positions start
        // afresh. A house ad lets it go on.
        if (!backfill_ || !xp_counted_mode || is_house_ad) return;
        for (ad_hook& one : hooks_) one.displayed = 0;
        xp_position_counter_ = 0;
        backfill_ = false;
    } else if (counts_house_ads() && is_house_ad) {
        ++xp_position_counter_;
        counter_ = starting_id_ = 0;
    }
}

ad_hook waterfall::shown() {
    ad_hook& hook = hooks_[counter_ - 1];
    const ad_hook before = hook;
    last_provider_shown_ = hook.provider;
    if (!trying_skipped_) skipped_.clear();
    ++hook.displayed;
    // With the last try at 0, the missing success doesn't look like a recent failure, and the hook
    // can be asked again at once.
    hook.success = false, hook.last_try = 0;
    // Hooks with the same mark share one count, so showing any of them brings all nearer to their
    // caps.
    for (ad_hook& other : hooks_)
        if (hook.count_together && other.count_together == hook.count_together) other.displayed = hook.displayed;
    counter_ = 0;
    return before;
}

void waterfall::displayed(const std::string& provider) {
    // House ads don't move the count here; it passes them when they are refused or have no ad.
    if (counts_house_ads() && provider != house) ++xp_position_counter_;
}
