// Dirt that somebody rubs away: it fades for as long as he goes on, and what is nearly gone goes by itself. That pays.
#pragma once

#include "engine/display/display_object.hpp"
#include "engine/timers.hpp"
#include "engine/transitions.hpp"

class rubbed_dirt : public engine::mortal {
public:
    // `lasts`: ms from opaque to nothing. `nearly_gone`: an alpha.
    rubbed_dirt(engine::display_object& dirt, double lasts, float nearly_gone, std::function<void()> gone = {})
        : dirt_(dirt), lasts_(lasts), nearly_gone_(nearly_gone), gone_(std::move(gone)) {}

    bool rub();                            // one stroke; false: there is nothing to rub
    static constexpr auto fading = "dirt"; // its transition, which new dirt stops by one of that name

private:
    void finish() const;

    engine::display_object& dirt_;
    const double lasts_;
    const float nearly_gone_;
    const std::function<void()> gone_;
    engine::transition fades_;
    engine::timer pause_;
};
