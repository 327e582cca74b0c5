// Builds an item anew, in another look or where the layout has it. Whatever it holds stays in it: things, heroes, and
// what is still falling in.
#pragma once

class room_item;

enum class rebuilt { where_it_is, where_it_began };

room_item& rebuild_item(room_item& old, int variant, rebuilt where = rebuilt::where_it_is);
