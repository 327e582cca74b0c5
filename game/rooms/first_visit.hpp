// The very first visit: heroes sit where the layout puts them, the room slides along to them, and they wave.
#pragma once

class room_scene;

void prepare_first_visit(room_scene& scene);
