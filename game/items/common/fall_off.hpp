// Things that nobody touches and that come down all the same: fruit off a tree, a vase off the sill. They fall as if a
// hand had let them go, but do nothing of what they do in one.
#pragma once

class room_item;

void fall_off(room_item& thing, float forward = 0);  // by so many points towards the viewer
