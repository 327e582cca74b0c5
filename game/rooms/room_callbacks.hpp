// How the room remembers what its things report: each callback writes down the call that brings the thing back to how
// it was. The item tables name them: "callbacks": {"callback": "is_opened_callback"}.
#pragma once

#include <string_view>

class room_item;

// An unknown callback does nothing.
void run_room_callback(std::string_view callback, room_item& item);
