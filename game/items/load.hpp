// The behaviours of all rooms. A kind of item has its installer in the folder of its room; each folder's installers.cpp
// lists them by the names under which the room engine looks for them.
#pragma once

namespace items {

void load();

void load_artroom();
void load_biologyroom();
void load_common();
void load_cafeteria();
void load_chemistryroom();
void load_classroom();
void load_gym();
void load_hall();
void load_musicroom();
void load_wardrobe();

}  // namespace items
