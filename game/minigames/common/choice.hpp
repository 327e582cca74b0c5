// Which of several things is chosen: it stands before its neighbours and is a little larger, which it becomes with a
// wobble.
#pragma once

#include "engine/display/display_object.hpp"

class choice {
public:
    void choose(engine::display_object& now);
    engine::display_object* chosen() const { return chosen_.get(); }

private:
    engine::ref<engine::display_object> chosen_;
};
