// What the projector shows: an animated picture in four stages, one after the other and again. It lies on the
// pulled-down screen, and faintly on whoever stands before it and on the wall below the screen. Each lesson has a file of
// its own.
#pragma once

#include "engine/display/canvas.hpp"
#include "engine/display/shapes.hpp"
#include "game/rooms/room_item.hpp"

namespace biologyroom {

class lesson : public engine::mortal {
public:
    explicit lesson(room_item& item);
    ~lesson() override;
    static lesson* in(room_object& room);      // null: this room has none

    void light(bool on);
    void hang_down_to(float edge);             // of the screen, in its own coordinates
    void next_stage();

protected:
    virtual void begin() {}                    // before the first stage
    virtual void show(int stage, bool first) = 0;
    virtual double settles(int) const { return 2000; }  // ms until the next stage may follow

    // What is heard a moment after a touch; not any more if the projector was switched off meanwhile.
    void sound_after(const std::string& timer, double ms, std::function<void()> sound);

    // A part goes to a size; what it did before ends.
    void grow(std::string_view part, float scale, float alpha, double ms, double delay = 0);
    void pulse(std::string_view part, float scale, double ms);

    room_item& item_;
    engine::group& picture_;

private:
    engine::ref<engine::snapshot_view> show_again(engine::group& in, float alpha);
    void take_taps(engine::group& behind_screen);

    int stage_ = 0;
    bool lit_ = false, busy_ = false;
    engine::ref<engine::snapshot> on_screen_;
    engine::ref<engine::snapshot_view> on_heroes_, on_wall_;
    engine::ref<engine::rectangle> around_;
};

void add_photosynthesis(room_item& item);
void add_water_cycle(room_item& item);
void add_seasons(room_item& item);

}  // namespace biologyroom
