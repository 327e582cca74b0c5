/*
 * A tap flips the phone between its two looks, and each turn is remembered. Only turns that aren't
 * silent make a sound; the installer's first turn to off is silent.
 */
#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

void add_phone_functions(room_item& phone) {
    auto& sound = phone.own<engine::play_id>();
    phone.turn = [&phone, &sound](bool on, bool silent) {
        phone.is_on = on;
        show_either(phone, on, "on", "off");
        phone.remember("turn", on);
        if (!silent) sounds::stop_play_sound(sound, on ? "mobile_on" : "mobile_off");
    };
    phone.on_tap = [&phone] { phone.turn(!phone.is_on); };
    phone.turn(false, true);
}

}  // namespace hall
