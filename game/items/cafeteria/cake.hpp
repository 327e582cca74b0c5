// A whole cake under its cover, with the button that offers it for coins or a video.
#pragma once

class room_item;

namespace cafeteria {

void offer_cake(room_item& cake, bool pop_in);

}  // namespace cafeteria
