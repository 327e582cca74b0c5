// The registry of behaviours. An installer makes an item behave like its kind by setting its hooks; it is found by
// name: add_<id>_functions for a kind, or any name in a table's add_functions.
//
// What installers are written with (see room_item.hpp):
//     auto& lid = box.part("lid");         a part that the kind can't do without; item("lid") is null when it lacks
//     auto& state = box.own<opening>(box); its private state, which ends with it
//     while_alive(box, ball, [&] { … })    a closure that uses another item than its own: that may be gone by then
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

class room_item;

using installer = void (*)(room_item&);
using installer_table = std::map<std::string, installer, std::less<>>;

// For a kind that does all by itself what tables ask for under a name of its own.
inline void add_nothing(room_item&) {}

// The behaviours of a room's things, of the kinds in data/rooms/common ("common"), or of things in any room ("").
installer_table& installers(std::string_view module);

// The folders, from game/ on, of things that stand in the room but aren't among its own: each is a module of that name.
std::vector<std::string_view>& lodgers(std::string_view room);

// As the room engine looks: in the module, with its lodgers, then among those of any room. Null: there is none.
installer find_installer(std::string_view module, std::string_view name);
