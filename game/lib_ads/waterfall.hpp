// The order in which networks are asked for one kind of ads: from the first priority down, until one has an ad, and after
// that has been shown from the first again. A network that has shown as often as it may is passed over until all have had
// their turn, or nobody has an ad: then the cycle is over.
//
// Among interstitials the house's own ads come by count: one stands at a position, and is asked when as many ads of others
// as stand before it have been shown. When a whole cycle brings nothing, a second one follows in which they fill any place.
#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "game/lib_ads/ad_hook.hpp"

class waterfall {
public:
    static constexpr auto house = "tavrin";
    enum class house_ads { by_count, as_others };

    explicit waterfall(house_ads rule = house_ads::as_others) : house_ads_(rule) {}

    void fill(std::vector<ad_hook> hooks);
    bool empty() const { return hooks_.empty(); }
    bool xp_counted_mode = true;                       // off: house ads are ordinary ones, also among interstitials
    const std::vector<ad_hook>& hooks() const { return hooks_; }

    struct conditions {
        std::function<bool(const ad_hook&)> can_load;  // its network runs and has such ads
        std::int64_t now;
        double no_fill_retry_time;                     // seconds
    };
    const ad_hook* next(const conditions& at);         // whom to ask now; null: the cycle is over, all counts are at 0 again
    bool cap_reached() const { return cap_reached_; }  // by anyone in the cycle that is over

    const ad_hook* current() const { return counter_ ? &hooks_[counter_ - 1] : nullptr; }  // asked, or holding an ad
    void answered(bool success, std::int64_t now);     // by the current one
    ad_hook shown();                                   // the current one's ad is on its way to the screen
    void displayed(const std::string& provider);       // an ad has reached the screen

private:
    bool is_house(std::size_t position) const { return position <= hooks_.size() && hooks_[position - 1].provider == house; }
    bool places_house_ads() const { return house_ads_ == house_ads::by_count && xp_counted_mode; }
    bool counts_house_ads() const { return places_house_ads() && !backfill_; }
    bool is_asked(const ad_hook& hook, const conditions& at);
    bool any_cap_reached() const;
    bool starts_again();
    void reset();

    house_ads house_ads_;
    std::vector<ad_hook> hooks_;
    std::size_t counter_ = 0, starting_id_ = 0;        // positions, from 1; 0: none
    std::size_t xp_position_counter_ = 0;              // the house ad after this position is the next one
    bool backfill_ = false, cap_reached_ = false;
    std::deque<std::size_t> skipped_;                  // put off to the end of the cycle …
    bool trying_skipped_ = false;                      // … which has come
    std::string last_provider_shown_;
};
