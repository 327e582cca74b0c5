// The things of the art room that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;

namespace artroom {

void add_banana_painting_functions(room_item& picture);   // dances once it was tilted
void add_brush_cup_functions(room_item& cup);
void add_brush_functions(room_item& brush);               // drips when it comes out of the cup
void add_clouds_functions(room_item& mobile);
void add_colorbook_functions(room_item& book);            // the page that was coloured last
void add_cube_functions(room_item& cube);
void add_fruit_desk_container_functions(room_item& desk); // the last three decorated fruits
void add_painting_functions(room_item& painting);         // the last picture drawn
void add_palette_functions(room_item& palette);
void add_scissors_functions(room_item& scissors);
void add_sponge_functions(room_item& sponge);             // wipes stains away
void add_stain_functions(room_item& stain);
void add_statue_functions(room_item& statue);
void add_tube_functions(room_item& tube);                 // paint for the floor

}  // namespace artroom
