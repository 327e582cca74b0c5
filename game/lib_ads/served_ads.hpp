// One kind of ads on its way from the networks to the player: who is asked now, what he answers, and when the next one is
// asked. Interstitials, rewarded videos, banners and panels add how theirs are shown.
#pragma once

#include "engine/events.hpp"
#include "engine/timers.hpp"
#include "game/lib_ads/waterfall.hpp"

class lib_ads_v2;
class ads_provider;

class served_ads : public engine::mortal {
public:
    void fill(std::vector<ad_hook> hooks);             // with those of new settings
    bool ad_unit_enabled() const;                      // there are hooks, and this build wants such ads
    void start(double delay_of_networks);              // seconds until the last network runs
    void stop();                                       // nothing is asked or shown until the next start
    void preload_in(double seconds);
    virtual void preload();                            // asks the next network
    virtual void hide(bool destroy = false);           // what stands on the screen
    const waterfall& road_map() const { return road_map_; }

protected:
    served_ads(lib_ads_v2& ads, const char* name, const char* event, waterfall::house_ads rule = waterfall::house_ads::as_others);

    virtual bool wanted() const;                       // by this build
    bool can_serve();                                  // its first preload has begun
    void ask(const ad_hook& hook);                     // for an ad
    bool is_asking() const;                            // or will do so by itself
    const ad_hook* loaded() const;                     // null: there is no ad now
    ads_provider* network_of(const ad_hook& hook) const;  // null: it doesn't run
    double timing(const char* name) const;             // seconds, of this kind of ads
    void answered(const engine::event& event);         // to a load
    virtual void rest();                               // nobody has an ad, or all have had their turn
    virtual void on_answer(bool success) { if (!success) preload(); }
    virtual void on_event(const std::string& action, const engine::event& event) = 0;

    lib_ads_v2& ads_;
    waterfall road_map_;

private:
    const char* name_;
    engine::timer preload_timer_;
    std::string listen_to_;                            // whose answer is awaited
    bool can_serve_ = false;
};
