// Plays clips on numbered tracks: a higher track covers what lower ones move. Whatever no clip moves any more
// returns to the setup pose. Listeners may set, queue and clear clips, and even drop the state, from inside.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "skeleton/skeleton.hpp"

namespace skeletal {

// One playing of a clip on a track.
struct track_entry {
    int track = 0;
    std::shared_ptr<const skeletal::clip> clip;
    bool loop = false;
    double time = 0;         // seconds since its start, all passes together; below 0 it still waits
    float time_scale = 1;
    float mix_duration = 0;  // seconds in which it takes over from the clip before
    std::string tag;         // the owner's own

    float clip_time() const;  // in the present pass
    bool running() const { return loop || time < clip->duration; }

private:
    friend class animation_state;
    double after = 0;         // queued: the time of the clip before at which this one starts
    float mixed = 0;          // seconds of the mix that have passed
    int passes = 0;           // told as complete
    std::size_t told = 0;     // events of this pass
    bool fresh = true;        // set or queued since the last update began
};

class animation_state : public std::enable_shared_from_this<animation_state> {
public:
    using playing = std::shared_ptr<track_entry>;

    explicit animation_state(std::shared_ptr<skeleton_data> data) : data(std::move(data)) {}

    const std::shared_ptr<skeleton_data> data;
    float time_scale = 1;

    // Seconds of the mix from one clip to another; without an entry `default_mix`. 0: the new clip takes over at once.
    float default_mix = 0;
    std::map<std::pair<std::string, std::string>, float> mixes;

    std::function<void(track_entry&)> on_start, on_interrupt, on_end;
    std::function<void(track_entry&)> on_complete;  // at the end of every pass
    // `late`: seconds since it was due, so that its sound can catch up.
    std::function<void(track_entry&, const event&, float late)> on_event;
    // Asked to read a clip that `data` lacks.
    std::function<void(std::string_view name)> load_missing;

    // Null when there is no clip of that name.
    playing setAnimationByName(int track, std::string_view name, bool loop = false);
    playing addAnimationByName(int track, std::string_view name, bool loop = false, float delay = 0);

    playing set(int track, std::shared_ptr<const clip> clip, bool loop = false);
    // After what is last on the track: `delay` seconds after its start; from 0 down: that long before its end.
    playing add(int track, std::shared_ptr<const clip> clip, bool loop = false, float delay = 0);
    // Lets the track's clip fade out. The empty clip is called "<empty>" and leaves the track by itself.
    playing set_empty(int track, float mix_duration = 0);
    void clear(int track);
    void clear();

    playing current(int track) const;
    int tracks() const { return static_cast<int>(tracks_.size()); }  // the highest one ever used, and 1

    void update(float seconds);   // time passes: listeners hear what falls due, in its order
    void apply(skeleton& pose);

private:
    struct track {
        std::vector<playing> layers;  // the last one is current, those before it fade out
        std::deque<playing> queue;
    };
    using listener = std::function<void(track_entry&)> animation_state::*;

    track& at(int index);
    std::shared_ptr<const clip> find(std::string_view name);
    playing last(int track) const;  // queued or current
    playing make(const playing& before, int track, std::shared_ptr<const clip> clip, bool loop) const;
    playing start(playing next);
    playing queue(playing next, float delay);
    void begin(track& on, playing next);

    void tell(listener what, playing of) { news_.emplace_back(what, std::move(of)); }
    void tell_all();
    bool tell_next();
    bool take_step(track& on);

    template <class Moves>
    static float share(const track& on, std::size_t layer, Moves&& moves);
    void move_values(const track& on, std::size_t layer, skeleton& pose);
    void bend_outlines(const track& on, std::size_t layer, skeleton& pose);

    std::vector<track> tracks_;
    std::deque<std::pair<listener, playing>> news_;
    bool telling_ = false;

    // What the last `apply` has moved, to be put back by the next one.
    struct span {
        int place, width;
    };
    std::vector<span> moved_;
    std::vector<int> dressed_, bent_;
    bool reordered_ = false;
    std::vector<const std::string*> asked_;  // for each slot; only during `apply`
};

}  // namespace skeletal
