// The one heads-up display of the game. Each room, the album, the shops and the chemistry screens call
// `create_interface` when they are built: the first call makes it, the later ones set it up for the new screen.
#pragma once

#include "game/ui/heads_up_display.hpp"

namespace lib_interface {

inline engine::ref<heads_up_display> interface;
inline bool leave_disabled_on_create = false;  // the next `create_interface` leaves touch blocked

heads_up_display& create_interface(interface_params params = {});
void destroy_interface();
void disable_touch(bool flag);                 // for everything below the letterbox bars
void wait_for_scene();                         // no touch and no key does anything until the next one is there

}  // namespace lib_interface
