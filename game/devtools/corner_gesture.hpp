// Four taps around the corners of the screen, either way, each at most half a second after the one before: nobody does
// that by chance.
#pragma once

class corner_gesture {
public:
    // Corners are numbered around the screen. True: that was the fourth.
    bool tapped(int corner, double ms) {
        const int step = (corner - last_corner_ + 4) % 4;
        const bool is_late = taps_ == 0 || ms - last_time_ > 500;
        const bool goes_on = taps_ == 1 || (step == direction_ && step % 2 == 1);
        taps_ = is_late || !goes_on ? 1 : taps_ + 1;
        direction_ = step, last_corner_ = corner, last_time_ = ms;
        if (taps_ < 4) return false;
        taps_ = 0;
        return true;
    }

private:
    int taps_ = 0, last_corner_ = 0, direction_ = 0;
    double last_time_ = 0;
};
