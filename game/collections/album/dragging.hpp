// Lets a finger pick up a thing, carry it above everything else, and let it go.
#pragma once

#include <functional>

#include "engine/display/display_object.hpp"

namespace album {

struct carrying {
    engine::ref<engine::group> layer;                // which carries it
    std::function<void()> on_pick_up;                // it is still where it was
    std::function<void(bool cancelled)> on_drop;
};
void make_draggable(engine::display_object& thing, carrying how);

}  // namespace album
