// Who watches a hero looks into his face; anything else he looks at where it stands.
#pragma once

#include "game/rooms/hero_item.hpp"

inline float face_above(const engine::display_object* watched) {
    return dynamic_cast<const hero_item*>(watched) ? 100 : 0;  // points above its origin
}
