// Transitions move numbers from where they are to where they should be, in game time.
// One belongs to the object whose fields it moves; start values are read when its delay ends.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/easing.hpp"
#include "engine/life.hpp"

namespace engine {

class display_object;

// One number that moves; it must live as long as the transition's target.
struct moving_number {
    float* value;
    float end;
    easing shape = {};  // this number's own, else the transition's
};

struct transition_params {
    std::string name = {};  // cancels the target's transition of that name first; without a name they run side by side
    // fields of a display object
    std::optional<float> x = {}, y = {}, rotation = {}, alpha = {}, x_scale = {}, y_scale = {}, width = {}, height = {};
    std::vector<moving_number> numbers = {};  // any others
    double time = 500;
    double delay = 0;
    easing shape = easings::linear;
    int iterations = 1;     // 0: without end
    bool relative = false;  // the ends are changes
    std::function<void()> on_start = {};     // when the delay has ended
    std::function<void()> on_step = {};      // after every move; the last one with the end values
    std::function<void()> on_repeat = {};
    std::function<void()> on_complete = {};
    std::function<void()> on_cancel = {};    // runs at once inside `cancel`, also when the target dies
};

class transition {
public:
    transition() = default;  // an empty handle: everything is a no-op

    void cancel();
    void pause();
    void resume();
    bool running() const;
    bool paused() const;
    bool ended() const;

    double time() const;                                  // of one iteration, ms
    std::optional<float> end_of(const float& value) const; // where it takes a number; none: it doesn't move it
    void advance(double ms);                              // goes ahead at once; past its end it completes

    struct record;

private:
    friend transition start_transition(mortal&, transition_params);
    std::shared_ptr<record> record_;
};

// The fields x to height need a display object as target.
transition start_transition(mortal& target, transition_params params);
void cancel_transitions(mortal& target, std::string_view name = {});  // that one, or every one that moves it
void advance_transitions(mortal& target, double ms);  // as `transition::advance`, all that move it

}  // namespace engine
