// A basin with a tap: the stream is its part `flow`, and it runs on until somebody turns it off.
#pragma once

class room_item;

void add_sink_functions(room_item& sink);
