// The rack with all the clothes: dresses on hangers, hats in boxes, glasses on poles, each in a slider of its own.
// A piece is pulled out and let go over a hero; one that isn't paid for is a try, and goes back with the next piece.
#pragma once

class room_item;

void add_clothes_functions(room_item& rack);
