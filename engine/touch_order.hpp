// Who a touch at a place is offered to, in this order: what is drawn last comes first, and a group after all that it holds.
#pragma once

#include "engine/display/display_object.hpp"

namespace engine {

std::vector<ref<display_object>> touch_order(point at, group& in);  // content coordinates

// It is neither hidden nor closed to fingers; what lies around it may be.
bool takes_touches(const display_object& object);

}  // namespace engine
