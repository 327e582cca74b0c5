// The very first visit: two heroes sit in the hall, the room slides along to them, and they wave.
#pragma once

class room_scene;

void prepare_hall_intro(room_scene& hall);
