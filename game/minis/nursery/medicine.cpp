// What cures: the heating pad a cold; the thermometer and then the cold pad a fever. Pets that are well like them,
// too.
#include "game/frame/sounds.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/minis/nursery/nursery.hpp"

namespace nursery {

namespace {

// Whether the sound is kept for a pet that the thing really helps, or is played for a healthy one
// as well.
enum class heard { by_the_ill, by_all };

// `ill` and `well` are what the pet does with it; `cures` runs when it was ill.
void add_medicine(room_item& item, const care::offer& offer, const char* ill, const char* well, const char* sound,
                  heard when, void (*cures)(incubator&)) {
    // Captures by value, because the offer is a temporary of the caller and is gone before the
    // first touch. The strings are literals, so their pointers stay good.
    item.on_touch = [=](const item_event& event) {
        incubator* to = care::hold_out(event, offer);
        if (!to) return;
        // Settled before cures runs, as that changes the very need that is compared here.
        const bool helps = offer.meets(*to->pet());
        care::give(*to, *event.item, helps ? ill : well);
        if (helps || when == heard::by_all) sounds::play_sound(sound);
        if (helps) cures(*to);
    };
}

}  // namespace

void add_heating_pad_functions(room_item& pad) {
    add_medicine(pad,
                 {.need = "medical",
                  .medical = "heating_pad",
                  .reach_start = "heatingpad_wait_start",
                  .reach_end = "heatingpad_wait_end"},
                 "heatingpad_using", "heatingpad_get_healthy", "thermofor_use", heard::by_the_ill,
                 [](incubator& place) {
                     // come_true ends the wish and its cloud but leaves the look of the illness on
                     // the pet; fade takes that away.
                     place.wishes.come_true();
                     place.pet()->fade("cold");
                 });
}

void add_thermometer_functions(room_item& thermometer) {
    thermometer.layer("masked")->mask = {.picture = "images/rooms/biologyroom/thermometer_mask.png", .y = -19};
    // Measuring doesn't fulfil the wish. cure_with turns the needed thing from "thermometer" into
    // "cold_pad", so the pet stays ill and counts nothing until the pad has come.
    add_medicine(thermometer,
                 {.need = "medical",
                  .medical = "thermometer",
                  .reach_start = "thermo_wait_start",
                  .reach_end = "thermo_wait_end"},
                 "thermo_using", "thermo_get_healthy", "thermofor_use", heard::by_all,
                 [](incubator& place) { place.wishes.cure_with("cold_pad"); });
}

void add_cold_pad_functions(room_item& pad) {
    add_medicine(pad, {.need = "medical", .medical = "cold_pad", .reach_start = {}, .reach_end = {}}, "ice_pack_get",
                 "icepack_get_healthy", "icepack_use", heard::by_the_ill, [](incubator& place) {
                     // The second half of a fever: here the wish is counted, and "hot", worn since
                     // it began, fades.
                     place.wishes.come_true();
                     place.pet()->fade("hot");
                 });
}

}  // namespace nursery
