// Things with two looks, of which one is seen: open and shut, on and off.
#pragma once

#include "game/rooms/room_item.hpp"

// `first`: the part `one` is seen, else `other`.
inline void show_either(const room_item& item, bool first, std::string_view one, std::string_view other) {
    item.part(one).visible = first;
    item.part(other).visible = !first;
}

// What not every drawing has.
inline void show_if_drawn(const room_item& item, std::string_view part, bool on) {
    if (auto* drawn = item.item(part)) drawn->visible = on;
}

// A tool that turns to its work a moment after it was taken up.
inline void show_held(room_item& tool, const item_event& event, const std::string& held, const std::string& lying) {
    if (event.moved()) return;
    tool.cancel_timer("began_delay");
    if (event.ended()) return show_either(tool, false, held, lying);
    tool.create_timer("began_delay", 150, [&tool, held, lying] { show_either(tool, true, held, lying); });
}

inline void open_on_tap(room_item& item) {
    item.on_touch = [&item](const item_event& event) { if (event.ended()) item.open(item.is_opened != true); };
}

inline void turn_on_tap(room_item& item) {
    item.on_touch = [&item](const item_event& event) { if (event.ended()) item.turn(!item.is_on); };
}
