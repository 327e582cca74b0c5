// The things of the biology room that do something: garden, terrarium, projector and nursery. Each installer stands in
// a file with the name of its thing; those of the pets, from the incubator to the toy box, are in game/minis/nursery.
#pragma once

class room_item;

namespace biologyroom {

constexpr float unseen = 0.01f;  // the scale of what is about to grow

void add_fertilizer_functions(room_item& bag);             // pours, like the watering can
void add_food_functions(room_item& food);                  // comes back when it is eaten
void add_microscope_functions(room_item& microscope);
void add_plant_functions(room_item& plant);                // sways
void add_pot_functions(room_item& pot);                    // a seed grows in it
void add_projection_screen_top_xmas_functions(room_item& lights);
void add_projection_screen_xmas_socks_functions(room_item& socks);
void add_projector_background_functions(room_item& screen); // a screen to pull down
void add_projector_functions(room_item& projector);        // lights the lesson
void add_projector_screen_functions(room_item& lesson);    // the lesson
void add_terrarium_functions(room_item& tank);             // an animal grows up in it
void add_watering_can_functions(room_item& can);

}  // namespace biologyroom
