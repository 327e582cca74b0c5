// Things in an endless row, one below or beside the other: the finger rolls it, it glides on, and what leaves at one
// end comes in at the other. Away from the middle they may get smaller and hide behind each other, as on a drum.
#pragma once

#include <array>
#include <vector>

#include "engine/recent_way.hpp"
#include "game/display/game_object.hpp"

struct carousel_look {
    float apart;                             // points from one to the next
    bool is_level = false;                   // from left to right: "down" is to the right
    float shrink = 0;                        // a point away from the middle takes this part of the size …
    float least = 0;                         // … and what is smaller than this is hidden
    float gather = 0;                        // how much closer small ones stand: a power of their size
    float glide = 0.9f;                      // the part of the way that each step leaves
    std::string sound_up = {}, sound_down = {};  // while it rolls
};

class carousel : public game_object {        // its origin is the middle of the row
public:
    explicit carousel(carousel_look look);

    engine::group& add_entry();              // below the last one; what it shows takes the touches
    void roll(float points);                 // down, at once
    void glide(float points);
    void centre(std::size_t entry);          // glides there
    void stop() { way_ = 0; }

    engine::callback<void(std::size_t entry)> tapped;
    // To the side, and not along the row: the rest of the touch is the caller's.
    std::function<void(std::size_t entry, const engine::touch_event&)> pulled;

    const char* kind() const override { return "carousel"; }

protected:
    virtual void let_go(float speed);        // after rolling; points a ms
    virtual void laid_out() {}
    const std::vector<engine::ref<engine::group>>& entries() const { return entries_; }
    float rolled() const { return rolled_; }     // since the beginning
    bool is_gliding() const;

private:
    float place_of(std::size_t entry) const; // from the middle, before it is gathered
    void lay_out();
    void step();
    bool touch_entry(std::size_t entry, const engine::touch_event& e);
    void drag(std::size_t entry, const engine::touch_event& e);
    void follow(const engine::touch_event& e);
    float along(const engine::touch_event& e) const;

    struct moment {
        float place = 0;
        double time = 0;
    };
    carousel_look look_;
    std::vector<engine::ref<engine::group>> entries_;
    float rolled_ = 0, way_ = 0;             // of the first entry; what a glide has left
    engine::recent_way glided_;
    bool is_rolling_ = false;                // by the finger
    bool may_tap_ = false;                   // it could aim at the entry
    std::array<moment, 3> finger_;           // lately, the newest first
    float heard_at_ = 0;                     // where the finger was at the last sound
    engine::play_id sound_;
};
