// Where something is handed out for ever, the next one falls from above the screen onto its place.
#pragma once

#include <functional>

#include "engine/easing.hpp"

class room_item;

// To where it stands now; nobody can take it before. `hidden`: how far over the screen's edge it starts, in points.
void fall_from_above(room_item& fresh, engine::easing landing, std::function<void()> landed = {}, float hidden = 10);
