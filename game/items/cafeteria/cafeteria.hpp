// The things of the cafeteria that do something. Each installer stands in a file with the name of its thing.
#pragma once

class room_item;
